/*
 * Helpers for what the player sees: greying and locking buttons, loading pictures into images, and
 * turning colours and raw bytes into hex and back. Both ways of locking a button share
 * SetGreyStatusRecursively and differ in how they stop taps. SetDynamicSprite is a coroutine that
 * hands its load request to the caller, who later returns it through UnloadDynamicSpriteRequest.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// Controls, pictures and colours.
public static partial class Utils
{
    /// <summary>
    /// Compared with case, so the text to check needs capital digits. The longer entry covers eight
    /// bytes, which is why CheckImageValid asks for at least that many.
    /// </summary>
    private static readonly string[] _imageList = ["FFD8", "89504E470D0A1A0A"];

    /// <summary>
    /// Graphics that are inactive or disabled at this moment keep their look, so one that is shown
    /// later needs another call.
    /// </summary>
    public static void SetGreyStatusRecursively(Node target, bool colorful)
    {
        foreach (var graphic in target.GetAllInChildren<Graphic>())
            if (graphic.IsActiveAndEnabled)
                graphic.Look = colorful ? Look.Normal : Look.Grey;
    }

    public static void SetButtonLocked(Button button, bool isLocked, bool changeColor = true)
    {
        if (changeColor)
            SetGreyStatusRecursively(button.Node, !isLocked);
        button.Enabled = !isLocked;
    }

    /// <summary>The button goes on moving but takes no taps.</summary>
    public static void SetWithAnimationButtonLocked(Button button, bool isLocked, bool changeColor = true)
    {
        if (changeColor)
            SetGreyStatusRecursively(button.Node, !isLocked);
        // Enabled is not touched here; only the graphic on the button's own node stops taking
        // taps.
        if (button.Get<Graphic>() is { } image)
            image.RaycastTarget = !isLocked;
    }

    public static void DestroyAllChildGo(Node? transform) => transform?.DestroyChildren(now: true);

    public static T AddComponentIfNotExist<T>(Node go) where T : Component, new() => go.GetOrAdd<T>();

    /// <summary>Loads a picture into an image, which stays hidden until it is there.</summary>
    /// <param name="cacheRequest">What an earlier call handed out: its picture is used again.</param>
    /// <param name="cacheRequestAcion">Takes the new request; whoever takes it gives it back to <see cref="UnloadDynamicSpriteRequest"/>.</param>
    public static IEnumerator SetDynamicSprite(Image image, string spritePath, GameAssetRequest? cacheRequest,
        Action<GameAssetRequest>? cacheRequestAcion, bool setNativeSize = false)
    {
        image.Node.SetActive(false);
        var request = cacheRequest;
        // An earlier request counts only if its asset is there. Then nothing is loaded, there is
        // no wait, and the callback is not called.
        if (request?.GetAsset(0) == null)
        {
            request = GameAssetsManager.LoadAsset<Sprite>(spritePath.Replace("Assets/Exportables/", ""));
            yield return Wait.Until(request.IsLoadComplete);
            // Comes before the check on the image, so the caller gets the request to unload even
            // if the image died during the wait.
            cacheRequestAcion?.Invoke(request);
        }
        // The wait may last many frames, in which the image can be destroyed.
        if (!image.IsAlive())
            yield break;
        if (request!.GetAsset(0) is Sprite sprite)
            image.Sprite = sprite;
        // If the load brought no sprite, a picture the image had before is shown again; without
        // one it stays hidden.
        if (image.Sprite != null)
            image.Node.SetActive(true);
        if (setNativeSize)
            image.SetNativeSize();
    }

    public static void UnloadDynamicSpriteRequest(GameAssetRequest? request) => request?.Unload();

    public static string ColorToHex(Color color) => $"{Channel(color.R)}{Channel(color.G)}{Channel(color.B)}{Channel(color.A)}";

    /// <summary>
    /// Clamped first, because a value outside 0 to 1 would not fit the byte. 0.5 becomes 127.5, is
    /// rounded to 128 and written as "80".
    /// </summary>
    private static string Channel(float value) => ((byte)Math.Round(Math.Clamp(value, 0, 1) * 255)).ToString("X2", CultureInfo.InvariantCulture);

    /// <summary>
    /// Needs at least eight characters, or the cut throws; anything behind them is ignored.
    /// HexValueToColor does the same with six.
    /// </summary>
    public static Color HexToColor(string hex) => Color.Parse(hex[..8]);
    public static Color HexValueToColor(string hex) => Color.Parse(hex[..6]);

    public static bool CheckImageValid(byte[]? data) => data is { Length: >= 8 } && isValidImage(ByteToHexStr(data[..8]));

    public static bool isValidImage(string str) => _imageList.Any(str.Contains);
}
