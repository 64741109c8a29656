/*
 * Exposes the current login platform, which may be null; only this class can set it.
 */
namespace Snoutkin.Client;

public sealed class LoginPlatformManager : ObjectSingleton<LoginPlatformManager>
{
    public LoginPlatform? CurrentLoginPlatform { get; private set; }
}

/// <summary>One way to log in.</summary>
public abstract class LoginPlatform
{
    public abstract bool IsGuest();
}
