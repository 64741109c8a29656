/*
 * Counts the requests for one shared dimming picture and shows it while the count is above zero.
 * Callers use the static methods, which find the live instance, change the count, and then either
 * fade through visible or switch at once through SetActive. Each request with true needs one with
 * false later, or the picture stays. With no live instance a call is dropped and not counted.
 */
namespace Snoutkin.Client;

/// <summary>One dimming picture for several who ask for it: it goes when the last one no longer needs it.</summary>
public sealed class BlackMask : Component
{
    public const float Alpha = 0.8f;
    private const float FadeSeconds = 0.3f, HideDelay = 0.4f;

    private static BlackMask? s_instance;
    private static int s_activeTimes;

    private Image? blackImg;
    private float _alpha = 122 / 255f;
    private bool mVisible;

    private static BlackMask? Instance => s_instance.IsAlive() ? s_instance : null;

    public static void Active(bool active) => Active(active, Alpha);

    public static void Active(bool active, float alpha)
    {
        if (Instance is not { } mask)
            return;
        Count(active);
        // Read when a fade to visible starts; a further request while the mask is up does not
        // restart the fade.
        mask._alpha = alpha;
        mask.visible = s_activeTimes > 0;
    }

    public static void ActiveImmediately(bool active)
    {
        if (Instance is not { } mask)
            return;
        Count(active);
        mask.SetActive(s_activeTimes > 0);
    }

    /// <summary>
    /// Stops at zero, so that a surplus release does not swallow the next request: from 0, false
    /// leaves 0 and true then gives 1.
    /// </summary>
    private static void Count(bool active) => s_activeTimes = Math.Max(0, s_activeTimes + (active ? 1 : -1));

    /// <summary>
    /// A new instance takes over and counts from 0; requests made to an earlier one no longer hold.
    /// </summary>
    protected override void Awake()
    {
        (s_instance, s_activeTimes) = (this, 0);
        blackImg = Node.GetInChildren<Image>();
        if (blackImg != null)
            UIUtils.SetAlpha(blackImg, 0);
        Node.SetActive(false);
    }

    public void SetActive(bool active)
    {
        if (mVisible == active)
            return;
        mVisible = active;
        Node.SetActive(active);
    }

    public void ActiveBlackImg(bool active)
    {
        if (blackImg != null)
            blackImg.Enabled = active;
    }

    public bool visible
    {
        get => mVisible;
        set
        {
            if (mVisible == value)
                return;
            mVisible = value;
            // Needed for fading out as well: at the end of that only the image is switched off,
            // not the node.
            Node.SetActive(true);
            if (blackImg == null)
                return;
            Tween.KillOf(blackImg);
            var fade = blackImg.FadeTo(value ? _alpha : 0, FadeSeconds);
            if (value)
                fade.OnStart(() => ActiveBlackImg(true));
            else
                fade.After(HideDelay).OnEnd(() => ActiveBlackImg(false));
        }
    }
}
