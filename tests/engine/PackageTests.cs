/*
 * Checks that a package file becomes visible only when its fetch has finished, and that a failed
 * fetch can be repeated. A shell script plays npm: it writes half the file, creates "begun", waits
 * for "end", then writes the rest. The test and the script meet through these two marker files in
 * a temporary folder that they share.
 */
using Snoutkin.Content;

namespace Snoutkin.Engine.Tests;

/// <summary>Packages are fetched by a stand-in for npm that takes its time.</summary>
public sealed class PackageTests : IDisposable
{
    /// <summary>
    /// Inside this class the name hides System.IO.File, which is why that one is written in full.
    /// </summary>
    private const string File = "@far/away/font.ttf";

    private readonly string _folder = Directory.CreateTempSubdirectory("packages").FullName;
    private readonly string _npm, _begun, _end;
    private readonly List<string> _log = [];

    public PackageTests()
    {
        (_npm, _begun, _end) = (Path.Combine(_folder, "npm.sh"), Path.Combine(_folder, "begun"), Path.Combine(_folder, "end"));
        System.IO.File.WriteAllText(Path.Combine(_folder, "package.json"), """{"dependencies":{"@far/away":"1.0.0"}}""");
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private NpmPackages Packages(string lastWord = "exit 0")
    {
        // The last word decides the exit code after the file is complete, so a run can fail even
        // though the text on disk looks whole.
        System.IO.File.WriteAllText(_npm, $"""
            #!/bin/sh
            mkdir -p node_modules/@far/away; printf half > node_modules/{File}; touch {_begun}
            until [ -e {_end} ]; do sleep .02; done
            printf " whole" >> node_modules/{File}; {lastWord}
            """);
        if (!OperatingSystem.IsWindows())
            System.IO.File.SetUnixFileMode(_npm, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        return new NpmPackages(_folder, _log.Add, _npm);
    }

    [Fact]
    public async Task NobodySeesAPackageBeforeItIsWhole()
    {
        // Two readers share one instance and the third has its own on the same folder, so waiting
        // must work within an instance and between two.
        var (mine, others) = (Packages(), Packages());
        var readers = new[] { mine, mine, others }.Select(p => Task.Run(() => System.IO.File.ReadAllText(p.Find(File)!))).ToList();
        // From here the half file is known to exist, so the checks that follow meet a fetch in
        // progress. The script cannot go on before "end" is written.
        Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(_begun), TimeSpan.FromSeconds(20)));
        Assert.Null(mine.FindHere(File));
        Assert.DoesNotContain(readers, r => r.IsCompleted);
        System.IO.File.WriteAllText(_end, "");
        Assert.All(await Task.WhenAll(readers), text => Assert.Equal("half whole", text));
        // Three readers leave one line in the log they share.
        Assert.Single(_log);
    }

    [Fact]
    public void WhatBrokeOffIsFetchedAnew()
    {
        // "end" exists beforehand, so the script runs through without waiting.
        System.IO.File.WriteAllText(_end, "");
        Assert.Null(Packages("echo no network >&2; exit 1").Find(File));
        Assert.Contains("npm could not fetch the packages: no network", _log);
        // Packages writes the script anew, this time with exit 0, so the second fetch succeeds
        // where the first one broke off.
        Assert.Equal("half whole", System.IO.File.ReadAllText(Packages().Find(File)!));
    }
}
