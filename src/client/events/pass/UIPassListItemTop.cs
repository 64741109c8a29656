/*
 * Dresses the header and plays its entry clip in SetItem, while two events fade its light in and
 * out.
 */
namespace Snoutkin.Client;

/// <summary>The names of the two tracks, above the first level.</summary>
public sealed class UIPassListItemTop : Component
{
    [Child("Light")] private ClipPlayer _yellowLightParentAnim = null!;

    protected override void Awake()
    {
        _yellowLightParentAnim.OnEvent += (name, _) =>
        {
            // Fading out leaves the node on until the clip reports its end, or the fade would not
            // be seen.
            if (name == UIPassListItem.FadeOutDone)
                _yellowLightParentAnim.Node.SetActive(false);
        };
        this.Hear(EventNames.PassShowListItemLight, OnShowLight);
        this.Hear(EventNames.PassHideListItemLight, OnHideLight);
    }

    public void SetItem()
    {
        var skin = Get<SkinUIImage>();
        // If the skin's images are not ready, the header keeps its look until SetItem runs again.
        if (skin?.IsReady(ActivityName.Pass) == true)
            skin.SetupSkin();
        Get<ClipPlayer>()?.Play(PassMgr.Instance.DontPlayListEnter ? "TopItem_Empty" : "TopItem_JinChang");
    }

    private void OnShowLight(object? _)
    {
        // The node may have been switched off by the last fade-out, so it comes on before the clip
        // plays.
        _yellowLightParentAnim.Node.SetActive(true);
        _yellowLightParentAnim.Play("YellowLight_FadeIn");
    }

    private void OnHideLight(object? _) => _yellowLightParentAnim.Play("YellowLight_FadeOut");
}
