/*
 * Plays the clip of the words in the skin for the current language and reports its end through
 * FinishCallback. Each time it is enabled it hooks up the player, picks the skin and starts the
 * clip. The words start invisible and are shown .1 s later.
 */
namespace Snoutkin.Client;

/// <summary>"Complete!", drawn for the player's language.</summary>
public sealed class IslandPartBuildCompleteAnimat : Component
{
    private const string Clip = "wenzi";

    [Child("Spine")] private ClipPlayer _spine = null!;
    private Tween? _appear;

    public Action? FinishCallback { get; set; }

    protected override void Awake() => _spine.Alpha = 0;

    protected override void OnEnable()
    {
        _appear?.Kill();
        _appear = Tween.Wait(.1f).OnEnd(() => _spine.Alpha = 1).Of(this);
        _spine.OnComplete = OnPlayComplete;
        _spine.Skin = SkinFor(Language.CurrentLanguage);
        _spine.Play(Clip);
    }

    protected override void OnDisable() => _spine.OnComplete = null;

    private void OnPlayComplete(string clip)
    {
        // The end of another clip must not count as the end of the words.
        if (clip != Clip)
            return;
        Debug.Log("animation play complete.....");
        FinishCallback?.Invoke();
    }

    /// <summary>
    /// Names match exactly; null and unlisted languages get "yingyu".
    /// </summary>
    private static string SkinFor(string? language) => language switch
    {
        "German" => "deyu",
        "Vietnamese" => "yuenan",
        "ChineseSimplified" or "Chinese" => "jianti",
        "ChineseTraditional" => "fanti",
        "Thai" => "taiyu",
        "Indonesian" => "yinni",
        _ => "yingyu",
    };
}
