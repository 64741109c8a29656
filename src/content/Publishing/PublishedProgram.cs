namespace Snoutkin.Content;

/// <summary>The last steps of publishing: what a player gets is put together, looked through, sealed and packed.</summary>
internal static class PublishedProgram
{
    /// <param name="folder">Where .NET has left the program, in a folder "Snoutkin".</param>
    /// <param name="parts">The list that it made of the packages in it; <paramref name="packages"/> is where those lie.</param>
    public static void Finish(string folder, string system, string version, string parts, string packages)
    {
        string program = Path.Combine(folder, "Snoutkin");
        PublishedFiles.Add(program, system);
        Licences.Add(program, parts, packages);
        MacBundle? mac = null;
        if (system == "osx-arm64")
        {
            program = MoveIntoBundle(program, folder);
            ProgramKinds.LeaveOtherProcessorsOut(program);
            mac = new MacBundle(program);
            mac.MoveFiles();
        }
        ProgramKinds.Check(program, system);
        InstalledContent.WriteList(GameFiles.FolderOf(program));
        mac?.Seal(version);
        mac?.Check();
        string archive = Path.Combine(folder, "..", $"Snoutkin-{system}.zip");
        PlayersArchive.Write(folder, archive);
        Console.WriteLine($"{Path.GetFullPath(archive)}: {new FileInfo(archive).Length / 1e6:0.0} MB");
    }

    private static string MoveIntoBundle(string program, string folder)
    {
        string contents = Path.Combine(folder, "Snoutkin.app", "Contents"), code = Path.Combine(contents, "MacOS");
        PublishedFiles.Copy(Path.Combine(Folders.ForPlayers, "icon.icns"), Path.Combine(contents, "Resources", "icon.icns"));
        Directory.Move(program, code);
        return code;
    }
}
