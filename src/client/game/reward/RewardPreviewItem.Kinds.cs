/*
 * Draws a reward's icon in the way its kind asks for: as a sprite, as a template of the owning
 * feature, or as a usual picture that a fetched one replaces later. SetIcon clears the last
 * drawing, raises _draw and then hands over to the kind's Icon, which may call one of the methods
 * here. These remember _draw before they wait, and a result whose number is no longer the current
 * one is dropped. Template nodes are kept in _added so that the next SetIcon can remove them.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>On a template that stands for a reward: the owning feature draws it.</summary>
public interface IRewardIcon
{
    /// <summary>
    /// Called once the new node is placed and scaled, but before the fill action that LoadPrefab
    /// was given.
    /// </summary>
    void ShowReward(RewardItemData reward);
}

// Rewards that are drawn by their own features, or with pictures that have to be fetched first.
public partial class RewardPreviewItem
{
    private const string RewardAssetPath = "Assets/Common/RewardAsset/{0}", HelpButton = "Assets/Common/CommonHelpButton";
    private const string GuardCardItem = "Assets/GuardCard/CardItem/GuardCardItem";

    private const float SmallCard = .8f;

    private bool IsStillShown(int draw) => this.IsAlive() && _draw == draw;

    private void SetIcon(RewardItemData item)
    {
        // Templates are created beside the icon and not under it, so destroying the icon's
        // children would miss them. The help button is a child and goes with the children.
        foreach (var node in _added)
            node.Destroy();
        _added.Clear();
        _iconImage.Node.DestroyChildren(now: true);
        _iconImage.RaycastTarget = false;
        StopIconLoaderCo();
        // This must come before the kind draws, because its methods read the new number. Sprite
        // loads are not kept in _iconLoaderCo, so stopping the loader does not reach them; the
        // changed number is what makes their results stale.
        _draw++;
        var kind = RewardKind.Of(item.PropertyName);
        if (kind.Icon != null)
            kind.Icon(this, item);
        else
            SetIconSprite();
        // The picture takes taps only if its kind has both a drawing and tips of its own.
        _iconImage.RaycastTarget = kind is { Icon: not null, Tips: not null };
    }

    internal void SetGuardCardIcon()
    {
        HideNum();
        LoadPrefab(GuardCardItem, "GuardCard_");
    }

    internal void SetRandomGuardCardIcon()
    {
        HideNum();
        LoadPrefab(GuardCardItem, "RandomGuardCard_");
    }

    internal void SetHeadFrameIcon(RewardItemData item) =>
        LoadPrefab("Assets/UserProfile/HeadFrame", "HeadFrame_", icon => icon.GetInChildren<HeadFrame>()?.SetData(item.SubKey, isShowDesc));

    internal void SetPuzzlePieceRandomIcon()
    {
        SetIconSprite();
        CoroutineProxy.Start(AddHelpButton(_draw));
    }

    internal void SetShieldSkinIcon(RewardItemData item)
    {
        int draw = _draw;
        HideNum();
        // An earlier template may have left the picture's node hidden, and the sprite that comes
        // later needs it visible.
        _iconImage.Node.SetActive(true);
        CoroutineProxy.Start(ShieldSkinMgr.Instance.LoadFrontSprite(item.SubKey, sprite => ShowLate(sprite, draw)));
    }

    /// <summary>Cards say themselves how many there are, and a shield is one; its amount is what its owner gets instead.</summary>
    private void HideNum()
    {
        if (_numText != null)
            _numText.Content = "";
    }

    private void ShowLate(Sprite? sprite, int draw)
    {
        // Without a sprite the picture that is there now simply stays, so callers need no failure
        // branch.
        if (sprite != null && IsStillShown(draw))
            SetIconSprite(sprite);
    }

    internal void LoadNormalPrefab(string name) => LoadPrefab(StringUtils.Format(RewardAssetPath, name), name);

    /// <summary>The feature's own template takes the picture's place; without it the property's usual picture has to do.</summary>
    private void LoadPrefab(string path, string iconName, Action<Node>? fill = null)
    {
        int draw = _draw;
        _iconImage.Node.SetActive(false);
        // Kept in the field so that the next SetIcon can stop it.
        _iconLoaderCo = CoroutineProxy.Start(GlobalAssets.LoadAsset<Template>(path, template =>
        {
            if (!IsStillShown(draw))
                return;
            if (InstantiateIconPrefab(template, iconName) is { } icon)
                fill?.Invoke(icon);
            else
                ShowUsualPicture();
        }));
    }

    private void ShowUsualPicture()
    {
        SetIconSprite();
        _iconImage.Node.Scale = _normalScale;
    }

    /// <summary>
    /// Gives null only when there is no template, which tells the caller to fall back on a picture.
    /// RewardItemData must be set by then: its SubKey ends the node's name, so "SeasonBox_" with
    /// SubKey 7 becomes "SeasonBox_7".
    /// </summary>
    private Node? InstantiateIconPrefab(Template? template, string iconName)
    {
        if (template == null)
            return null;
        _iconImage.Node.SetActive(false);
        var icon = template.Create(_iconImage.Node.Parent);
        icon.Name = iconName + RewardItemData!.SubKey;
        icon.LocalPosition = _iconImage.Node.LocalPosition;
        // Taking the icon's place among its siblings keeps the template at the same depth, so what
        // was drawn over the picture is drawn over it too.
        icon.SiblingIndex = _iconImage.Node.SiblingIndex;
        SetScale(icon);
        _added.Add(icon);
        // A button inside the template gets the same handler, so a tap on it can still open the
        // reward's tips.
        if (icon.GetInChildren<Button>() is { } button)
            button.OnClick += OnBtnClickHandle;
        icon.GetInChildren<IRewardIcon>()?.ShowReward(RewardItemData);
        return icon;
    }

    internal void SetFunctionCardIcon(RewardItemData item)
    {
        HideNum();
        _iconImage.Node.SetActive(false);
        CoroutineProxy.Start(LoadFunctionCard(item, _draw));
    }

    private IEnumerator LoadFunctionCard(RewardItemData item, int draw)
    {
        if (Global.Assets.FunctionCardAssets == null)
            yield return Global.Assets.LoadFunctionCardAssets();
        // LoadPrefab reads _draw anew, so a card that came too late would pass for the current one
        // and hide its picture. The check has to stand before the call.
        if (IsStillShown(draw))
            LoadPrefab("Assets/FunctionCard/FunctionCardItem", "FunctionCard_", icon => ShowFunctionCard(icon, item));
    }

    private void ShowFunctionCard(Node icon, RewardItemData item)
    {
        if (icon.GetInChildren<FunctionCardItem>() is not { } card)
            return;
        card.isReward = true;
        card.SetData(new FunctionCardData(item.PropertyName, FunctionCardMgr.Instance.CardIconDict[item.PropertyName], (int)item.Num, 1), false);
        card.SetIsEnable(false);
        // The scale is already the final one here, because InstantiateIconPrefab sets it before
        // the fill action runs.
        if (!card.IsReadable(icon.Scale.X))
            ShowSmallCard(card);
    }

    /// <summary>Nobody could read its words: it is as high as other pictures, and its amount stands where theirs do.</summary>
    private void ShowSmallCard(FunctionCardItem card)
    {
        // The card shows its own number only if the item has no text for it; otherwise SetNum
        // below fills the text again that HideNum had emptied.
        card.ShowPictureOnly(hasNumber: _numText == null);
        card.Node.Scale *= SmallCard;
        SetNum();
    }

    private IEnumerator AddHelpButton(int draw)
    {
        Template? template = null;
        yield return GlobalAssets.LoadAsset<Template>(HelpButton, loaded => template = loaded);
        // The offset is half the icon's size, so an icon of 100 by 80 puts the button at 50, 40.
        if (template != null && IsStillShown(draw))
            template.Create(_iconImage.Node).AnchoredPosition = _iconImage.Node.Size / 2;
    }

    /// <summary>The usual picture until the puzzle's own one is here.</summary>
    internal void SetPuzzlePiece(int piece)
    {
        int draw = _draw;
        SetIconSprite();
        var puzzle = PuzzleAssetsMgr.Instance;
        // A SkinId of 0 means that none was set for this item, and the puzzle's current skin is
        // used. It is read once, so the download and the path below speak of the same skin.
        int skin = SkinId != 0 ? SkinId : puzzle.skinId;
        puzzle.CheckAndDownloadSkin(skin, isHere =>
        {
            if (isHere)
                CoroutineProxy.Start(PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPiecePath(skin, piece), sprite => ShowLate(sprite, draw)));
        });
    }

    internal void SetMagicTreePiece(RewardItemData item)
    {
        SetIconSprite();
        CoroutineProxy.Start(LoadMagicTreePiece(item.SubKey, _draw));
    }

    private IEnumerator LoadMagicTreePiece(int subKey, int draw)
    {
        var tree = MagicTreeAssetsMgr.Instance;
        bool isHere = false;
        yield return tree.DownloadMagicTreeSkin(tree.UseSkinId, ok => isHere = ok, DownloadPriority.Insert, 1);
        // Piece 3 is looked up as "exchange_prop_3". If the download fails, or atlas or piece is
        // missing, the usual picture remains.
        if (isHere)
            yield return tree.LoadMagicTreeSpriteatlas(atlas => ShowLate(atlas?.Get("exchange_prop_" + subKey), draw));
    }

    internal void SetActivityPropIcon(RewardItemData item)
    {
        FetchActivitySkin((ActivityPropsType)item.SubKey);
        SetIconSprite();
    }

    /// <summary>The next time that it is drawn it wears its skin.</summary>
    private static void FetchActivitySkin(ActivityPropsType kind)
    {
        string? skinKey = kind switch
        {
            ActivityPropsType.BetBlast => ActivityName.BetBlast,
            ActivityPropsType.CardsBoom => ActivityName.CardsBoom,
            ActivityPropsType.IslandDiscount => ActivityName.IslandDiscount,
            ActivityPropsType.SetBlast => ActivityName.SetBlast,
            ActivityPropsType.BuildMadness => ActivityName.BuildMadness,
            ActivityPropsType.BetCard => ActivityName.BetCard,
            ActivityPropsType.TreasureHunt => ActivityName.TreasureHunt,
            _ => null,
        };
        // Kinds without a skin key, and skins that are ready, start nothing. No draw number is
        // needed, as the download does not touch this icon.
        if (skinKey != null && !SkinUIMgr.Instance.IsSkinUIImagesReady(SkinUIMgr.Instance.GetSkinName(skinKey)))
            CoroutineProxy.Start(SkinUIMgr.Instance.DownloadSkinUIImage(skinKey));
    }
}
