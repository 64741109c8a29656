namespace Snoutkin.Client;

/// <summary>What the login window needs; it stands on the template "Assets/Common/LoginLoad".</summary>
public sealed class LoginLoad : Component
{
    [Child("Curves")] public CurveRecord curves = null!;
    public Template? LoadingPrefab;
    public Template? CommonLoadingPrefab;
}
