/*
 * Draws the ring in two steps. SetData clears what the last frame left and at once shows a picture
 * from the game's own atlas; for a downloaded frame it then starts a coroutine that fetches the
 * bundle and replaces that picture by a sprite, an animation or a template, as BundleName begins.
 * The waits can outlast the component or the frame asked for, so each step checks IsStillWanted
 * before it touches a node. If something is missing, the first picture mostly just stays.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The ring around a player's picture: a picture, an animation, or a template of its own.</summary>
public sealed class HeadFrame : Component
{
    // How the name of a frame's bundle begins.
    private const string AsSprite = "Sprite";
    private const string AsAnimation = "Animation";
    private const string AsTemplate = "Template";

    // The pieces of an animated frame.
    private const string AnimationPictures = "AvatarFrame_Material";
    private const string AnimationClips = "AvatarFrame_SkeletonData";

    private const int Attempts = 3;

    [Child("PicFrame")] private Image _picFrame = null!;
    [Child("Animation")] private ClipPlayer _animation = null!;
    [Child("Content")] private Node _content = null!;
    [Child("Desc")] private Node _descGo = null!;
    [Child("Desc/Text")] private Text _descText = null!;

    private int _frameId;
    private bool _isShowDesc;

    protected override void Awake()
    {
        _animation.Node.SetActive(false);
        _descGo.SetActive(false);
    }

    /// <param name="isShowDesc">Clan championship frames say what they are.</param>
    public void SetData(int frameId, bool isShowDesc = false)
    {
        (_frameId, _isShowDesc) = (frameId, isShowDesc);
        _descGo.SetActive(false);
        // Removes the template of the last frame. This can also destroy a ClipPlayer that a
        // running Animate still waits to fill.
        _content.DestroyChildren();
        _animation.Node.SetActive(false);
        // For a downloaded frame such as 41 the atlas is asked for AvatarFrame41 and, failing
        // that, gives AvatarFrame0, so there is a ring to see during the download.
        ShowPicture(AvatarFrameAssetsMgr.GetPicFrameSprite(frameId));
        if (!AvatarFrameAssetsMgr.IsInPackageFrame(frameId))
            CoroutineProxy.Start(Download(frameId));
    }

    /// <summary>What arrives late must not land on somebody else's frame.</summary>
    private bool IsStillWanted(int frameId) => this.IsAlive() && _frameId == frameId;

    private void ShowPicture(Sprite? sprite)
    {
        _picFrame.Sprite = sprite;
        _picFrame.SetNativeSize();
        // An animated or template frame shown before has switched this node off.
        _picFrame.Node.SetActive(true);
    }

    private IEnumerator Download(int frameId)
    {
        bool isPresent = false;
        yield return AvatarFrameAssetsMgr.Instance.DownloadAvatarFrameId(frameId, isHere => isPresent = isHere, 0, Attempts);
        if (!isPresent)
        {
            Debug.Log(StringUtils.Format("[HeadFrame] DownloadAvatarFrameId {0} failed!", frameId));
            yield break;
        }
        // The catalogue may not be loaded yet or may lack this frame; without its BundleName there
        // is no telling how to draw it.
        if (!IsStillWanted(frameId) || UserInfoMgr.Instance.GetPicFrameInfo(frameId) is not { } frame)
            yield break;
        ShowDesc(frameId);
        Debug.Log($"[HeadFrame]  BundleName: {frame.BundleName} ");
        // The case of the letters counts: "Sprite_x" is a picture, "sprite_x" matches no branch
        // and leaves the atlas picture.
        if (frame.BundleName.StartsWith(AsSprite, StringComparison.Ordinal))
            yield return LoadPicture(frameId);
        else if (frame.BundleName.StartsWith(AsAnimation, StringComparison.Ordinal))
            yield return Animate(frameId, _animation);
        else if (frame.BundleName.StartsWith(AsTemplate, StringComparison.Ordinal))
            yield return LoadTemplate(frameId);
    }

    private void ShowDesc(int frameId)
    {
        // Frame 41 gets the permanent text, 38 to 40 the limited one. Others have no key and show
        // no text, whatever SetData was told.
        string? key = frameId == PicFrameData.ClanChampionshipPermanentId ? "Clan.ChampionShip.PicFrame.Permanent"
            : UserInfoMgr.exculdePicFrameIds.Contains(frameId) ? "Clan.ChampionShip.PicFrame.Limit"
            : null;
        if (!_isShowDesc || key == null)
            return;
        _descGo.SetActive(true);
        _descText.Content = Language.GetText(key);
    }

    private IEnumerator LoadPicture(int frameId)
    {
        Debug.Log(StringUtils.Format("[HeadFrame]  LoadSprite frameId: {0} ", frameId));
        Sprite? sprite = null;
        yield return AvatarFrameAssetsMgr.LoadSprite(frameId, "AvatarFrame", loaded => sprite = loaded);
        if (sprite == null)
            Debug.Log("[HeadFrame] LoadSprite AvatarFrame sp is null");
        else if (IsStillWanted(frameId))
            ShowPicture(sprite);
    }

    private IEnumerator LoadTemplate(int frameId)
    {
        Template? template = null;
        yield return AvatarFrameAssetsMgr.LoadAvatarFrameTemplate(frameId, loaded => template = loaded);
        if (template == null || !IsStillWanted(frameId))
            yield break;
        // SetData called twice with the same id lets both downloads pass IsStillWanted; clearing
        // again keeps the second from adding a second template.
        _content.DestroyChildren();
        var frame = template.Create(_content);
        // A template whose ClipPlayer has no clips gets them from the frame's animation pieces;
        // one that brings its own is left alone.
        if (frame.GetInChildren<ClipPlayer>() is { Data: null } figure)
            yield return Animate(frameId, figure);
        // Animate has waited for two loads, so the check is repeated: by now the picture may
        // belong to another frame.
        if (IsStillWanted(frameId))
            _picFrame.Node.SetActive(false);
    }

    private IEnumerator Animate(int frameId, ClipPlayer display)
    {
        SpriteAtlas? pictures = null;
        ClipData? clips = null;
        yield return AvatarFrameAssetsMgr.GetMaterial(frameId, AnimationPictures, loaded => pictures = loaded);
        yield return AvatarFrameAssetsMgr.GetAnimationData(frameId, AnimationClips, loaded => clips = loaded);
        // Both pieces are needed. The display is checked apart from the frame, as a player inside
        // a template can be destroyed while the same id is wanted again.
        if (pictures == null || clips == null || !IsStillWanted(frameId) || !display.IsAlive())
            yield break;
        _picFrame.Node.SetActive(false);
        (display.Sheet, display.Data) = (pictures, clips);
        display.Node.SetActive(true);
        display.Play("animation", loop: true);
    }
}
