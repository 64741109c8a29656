/*
 * Shows a head picture from the game or from the web. SetHead cancels the wait for the previous
 * address, then either takes a sprite from Global or hands ShowDefault and OnDownloaded to
 * HeadImageDownload. Both ways end in Show, which sets the sprite and runs the caller's callback
 * once.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A player's picture: one that came with the game, or one from the web.</summary>
[With(typeof(Image))]
public sealed class HeadImage : Component
{
    private const string BuiltIn = "head/";

    private string url = "";
    private Action? loadedCallBack;
    private Sprite? downloadSprite;
    private Image? _image;

    public bool round { get; set; } = true;

    /// <summary>Pictures from the web are not kept on the disk.</summary>
    public bool doNotCache { get; set; }

    private Image? Picture => _image ??= Get<Image>();

    public void SetHead(int id, string? headUrl, Action? callback = null) =>
        SetHead(string.IsNullOrEmpty(headUrl) ? BuiltIn + id.ToString(CultureInfo.InvariantCulture) : headUrl, callback);

    /// <param name="head">An address, or "head/" and a number.</param>
    public void SetHead(string? head, Action? callback = null)
    {
        if (Picture is not { } image)
            return;
        // Set before the picture is asked for, because one found in memory arrives before
        // GetImageFromUrl returns.
        loadedCallBack = callback;
        image.Enabled = true;
        image.Round = round;
        // Must use the old url, before the next line replaces it; otherwise a late picture of the
        // last player would land here.
        HeadImageDownload.UnRegisterLoadedCallback(url, OnDownloaded);
        url = string.IsNullOrEmpty(head) ? BuiltIn + "0" : head;
        if (Host.IsWebAddress(url.ToLowerIgnoreLocation()))
            HeadImageDownload.instance.GetImageFromUrl(url, doNotCache, ShowDefault, OnDownloaded);
        else if (Global.GetHead(NumberOf(url)) is { } sprite)
            Show(sprite);
    }

    /// <summary>
    /// "head/12" gives 12; "head/x" and names without the prefix give 0, the default picture.
    /// </summary>
    private static int NumberOf(string head) =>
        head.StartsWith(BuiltIn, StringComparison.Ordinal) && int.TryParse(head.AsSpan(BuiltIn.Length), CultureInfo.InvariantCulture, out int id) ? id : 0;

    private void ShowDefault() => Picture!.Sprite = Global.GetHead(0);

    private void OnDownloaded(Texture texture)
    {
        if (!this.IsAlive() || texture.Pixels is not { } pixels)
            return;
        downloadSprite = new Sprite(url, texture, 0, 0, 1, 1, new Vec2(pixels.Width, pixels.Height));
        Show(downloadSprite);
    }

    private void Show(Sprite sprite)
    {
        Picture!.Sprite = sprite;
        var callback = loadedCallBack;
        // Cleared before the call, so that a callback which calls SetHead again does not lose the
        // new one it registers.
        loadedCallBack = null;
        callback?.Invoke();
    }

    protected override void OnDestroy()
    {
        HeadImageDownload.UnRegisterLoadedCallback(url, OnDownloaded);
        // Only the sprite made here is destroyed; those from Global are shared.
        downloadSprite?.Destroy();
    }
}
