/*
 * Runs the content build from the command line in one of three ways: finishing a published
 * program, building for players into a fixed folder, or building with optional content and output
 * folders. A ContentException becomes its message and exit code 1.
 */
using Snoutkin.Content;

bool isForPlayers = args is ["--for-players"];
// Replaced by the folders, so that the next line reads them like arguments that were typed.
if (isForPlayers)
    args = [Folders.Content, Folders.ForPlayers];
string content = args.ElementAtOrDefault(0) ?? Folders.Content, output = args.ElementAtOrDefault(1) ?? Folders.Output;
try
{
    if (args is ["--published", var folder, var system, var version, var parts, var packages])
    {
        PublishedProgram.Finish(folder, system, version, parts, packages);
        return 0;
    }
    if (isForPlayers)
        NpmPackages.Demand(content, Console.WriteLine);
    var result = ContentBuilder.Build(content, output, Console.WriteLine, isForPlayers);
    Console.WriteLine(result.WasCurrent ? $"the content is up to date ({result.Time.TotalSeconds:0.00} s)" : $"built in {result.Time.TotalSeconds:0.0} s");
    return 0;
}
catch (ContentException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
