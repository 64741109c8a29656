namespace Snoutkin.Content;

/// <summary>The last steps of publishing: what a player gets is looked through, sealed and packed.</summary>
internal static class PublishedProgram
{
    /// <param name="program">Where the program lies, in a folder for its system: "win-x64/Snoutkin", "osx-arm64/Snoutkin.app/Contents/MacOS".</param>
    public static void Finish(string program, string folder, string system, string version)
    {
        var mac = system == "osx-arm64" ? new MacBundle(program) : null;
        if (mac != null)
            ProgramKinds.LeaveOtherProcessorsOut(program);
        ProgramKinds.Check(program, system);
        mac?.MoveFiles();
        InstalledContent.WriteList(GameFiles.FolderOf(program));
        mac?.Seal(version);
        mac?.Check();
        string archive = Path.Combine(folder, "..", $"Snoutkin-{system}.zip");
        PlayersArchive.Write(folder, archive);
        Console.WriteLine($"{Path.GetFullPath(archive)}: {new FileInfo(archive).Length / 1e6:0.0} MB");
    }
}
