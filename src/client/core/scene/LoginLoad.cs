namespace Snoutkin.Client;

/// <summary>What the login window needs; it stands on the template "Assets/Common/LoginLoad".</summary>
public sealed class LoginLoad : Component
{
    [Child(Optional = true)] public CurveRecord? curves;
    public Template? LoadingPrefab;
    public Template? CommonLoadingPrefab;
}
