namespace Snoutkin.Client;

/// <summary>Takes the entries of a patch archive.</summary>
public interface IHotPatchRuntime
{
    void Load(string name, Stream content);
}

/// <summary>Tells the log what a patch holds and does nothing with it.</summary>
public sealed class PatchReport : IHotPatchRuntime
{
    public void Load(string name, Stream content)
    {
        var buffer = new byte[8192];
        long length = 0;
        for (int read; (read = content.Read(buffer)) > 0;)
            length += read;
        Log.Info($"[{nameof(PatchReport)}] {Path.GetFileName(name)}: {length} bytes, not run");
    }
}
