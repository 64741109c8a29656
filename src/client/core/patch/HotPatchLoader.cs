namespace Snoutkin.Client;

public sealed class HotPatchLoader
{
    public const string RevisionKey = "Patch.Revision";
}
