using System.Collections.Concurrent;

namespace Snoutkin.Content;

/// <summary>
/// Holds the clips against the list of what the code waits and listens for. A file that is not drawn yet is no fault; one
/// without the events would leave a player waiting.
/// </summary>
internal static class ClipEvents
{
    public const string ListName = "clips.txt";

    public static void Check(SourceFile list, Dictionary<string, (SourceFile File, ClipData Data)> clips, ConcurrentBag<SourceProblem> problems)
    {
        foreach (var awaited in AwaitedClips.Parse(File.ReadAllText(list.FullPath)).Entries)
        {
            if (!clips.TryGetValue(awaited.Path, out var found))
                continue;
            var clip = found.Data.Find(awaited.Clip);
            if (clip == null)
                problems.Add(new SourceProblem(found.File.Path, 0, $"the code plays \"{awaited.Clip}\", which is missing"));
            foreach (string name in awaited.Events)
                if (clip != null && !clip.Events.Any(e => e.Name == name))
                    problems.Add(new SourceProblem(found.File.Path, 0, $"clip \"{awaited.Clip}\" must send \"{name}\""));
        }
    }
}
