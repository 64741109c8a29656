namespace Snoutkin.Client;

public enum GameStatus { Login = 0, Loading = 1, Playing = 2 }

/// <summary>The state of the game that every feature reads.</summary>
public static class Global
{
    public const int NoLoginType = -1;
    private const int FacebookLogin = 1;

    private static GameCanvas? s_canvas;
    private static TouchInputWrapper? s_touchWrapper;

    /// <summary>The local player; an empty one while nobody is logged in.</summary>
    public static UserData UserData { get; set; } = new();

    /// <summary>With what the login window logs in at once after a logout.</summary>
    public static int autoLoginType = NoLoginType;

    /// <summary>How the player is logged in now.</summary>
    public static int loginType = NoLoginType;

    /// <summary>A store looks at this version: some prompts stay away.</summary>
    public static bool IsAppStoreVerify { get; set; }
    public static bool IsHideShareEntry { get; set; }

    public static GameStatus GameStatus { get; set; }
    public static string Country { get; set; } = "cn";

    public static GlobalAssets Assets { get; } = new();

    /// <summary>Null until the root of the interface is loaded.</summary>
    public static GameCanvas Canvas
    {
        get => s_canvas.IsAlive() ? s_canvas : (s_canvas = Stage.Root.Find("Root")?.Get<GameCanvas>())!;
        set => s_canvas = value;
    }

    public static TouchInputWrapper? TouchWrapper =>
        s_touchWrapper.IsAlive() ? s_touchWrapper : s_touchWrapper = Canvas is { } canvas ? canvas.GetComponentWithAdd<TouchInputWrapper>() : null;

    public static Vec2 CanvasSize => Screens.Size;

    public static bool IsGuest => LoginPlatformManager.Instance.CurrentLoginPlatform?.IsGuest() ?? false;
    public static bool IsFackbook => loginType == FacebookLogin;

    public static bool IsNoviceGuide() => UserData.Guide == 0;
    public static bool IsCanShare() => !IsGuest && !IsNoviceGuide();

    public static Sprite? GetHead(int id) => Assets.GetAvatarOrPicFrameSprite("SysAvatar" + id);
}
