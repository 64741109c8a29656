using System.Collections;

namespace Snoutkin.Client;

/// <summary>On a template that stands for a reward: the owning feature draws it.</summary>
public interface IRewardIcon
{
    void ShowReward(RewardItemData reward);
}

// Rewards that are drawn by their own features, or with pictures that have to be fetched first.
public partial class RewardPreviewItem
{
    private const string RewardAssetPath = "Assets/Common/RewardAsset/{0}", HelpButton = "Assets/Common/CommonHelpButton";
    private const string GuardCardItem = "Assets/GuardCard/CardItem/GuardCardItem";

    private static string[] FunctionCards =>
    [
        PropertyNames.FireCard, PropertyNames.StealCard, PropertyNames.ShieldCard,
        PropertyNames.TwoTimesGoldCard, PropertyNames.FiveTimesGoldCard, PropertyNames.TenTimesGoldCard,
    ];

    private bool IsStillShown(int draw) => this.IsAlive() && _draw == draw;

    private void SetIcon(RewardItemData item)
    {
        foreach (var node in _added)
            node.Destroy();
        _added.Clear();
        _iconImage.Node.DestroyChildren(now: true);
        _iconImage.RaycastTarget = false;
        StopIconLoaderCo();
        int draw = ++_draw;
        switch (item.PropertyName)
        {
            case PropertyNames.GuardCard or PropertyNames.GuardCardRandom:
                HideNum();
                LoadPrefab(GuardCardItem, item.PropertyName == PropertyNames.GuardCard ? "GuardCard_" : "RandomGuardCard_");
                break;
            case PropertyNames.PicFrame:
                LoadPrefab("Assets/UserProfile/HeadFrame", "HeadFrame_", icon => icon.GetInChildren<HeadFrame>()?.SetData(item.SubKey, isShowDesc));
                break;
            case PropertyNames.RandomDiamondCard or PropertyNames.MagicCardDiamond:
                LoadNormalPrefab("RewardPreview_" + item.PropertyName);
                break;
            case var key when FunctionCards.Contains(key):
                HideNum();
                _iconImage.Node.SetActive(false);
                CoroutineProxy.Start(LoadFunctionCard(item, draw));
                break;
            case PropertyNames.PuzzlePieceRandom:
                SetIconSprite();
                CoroutineProxy.Start(AddHelpButton(draw));
                break;
            case PropertyNames.MagicTreePiece:
                SetIconSprite();
                CoroutineProxy.Start(LoadMagicTreePiece(item.SubKey, draw));
                break;
            case PropertyNames.SeasonBox:
                SetSeasonBoxIcon(item.SubKey, draw);
                break;
            case PropertyNames.LuckyBox:
                SetLuckyBoxIcon(item, draw);
                break;
            case PropertyNames.ShieldSkin:
                _iconImage.Node.SetActive(true);
                CoroutineProxy.Start(ShieldSkinMgr.Instance.LoadFrontSprite(item.SubKey, sprite => ShowLate(sprite, draw)));
                break;
            case PropertyNames.TriggerActivity:
                FetchActivitySkin((ActivityPropsType)item.SubKey);
                SetIconSprite();
                break;
            default:
                if (PieceNumber(item.PropertyName) is { } piece)
                    SetPuzzlePiece(piece, draw);
                else
                    SetIconSprite();
                break;
        }
        _iconImage.RaycastTarget = item.PropertyName is PropertyNames.PuzzlePieceRandom or PropertyNames.TriggerActivity
            or PropertyNames.ShieldSkin or PropertyNames.LuckyBox or PropertyNames.SeasonBox;
    }

    /// <summary>Cards say themselves how many there are.</summary>
    private void HideNum()
    {
        if (_numText != null)
            _numText.Content = "";
    }

    private void ShowLate(Sprite? sprite, int draw)
    {
        if (sprite != null && IsStillShown(draw))
            SetIconSprite(sprite);
    }

    private void LoadNormalPrefab(string name) => LoadPrefab(StringUtils.Format(RewardAssetPath, name), name);

    /// <summary>The feature's own template takes the picture's place; without it the property's usual picture has to do.</summary>
    private void LoadPrefab(string path, string iconName, Action<Node>? fill = null)
    {
        int draw = _draw;
        _iconImage.Node.SetActive(false);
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

    private Node? InstantiateIconPrefab(Template? template, string iconName)
    {
        if (template == null)
            return null;
        _iconImage.Node.SetActive(false);
        var icon = template.Create(_iconImage.Node.Parent);
        icon.Name = iconName + RewardItemData!.SubKey;
        icon.LocalPosition = _iconImage.Node.LocalPosition;
        icon.SiblingIndex = _iconImage.Node.SiblingIndex;
        SetScale(icon);
        _added.Add(icon);
        if (icon.GetInChildren<Button>() is { } button)
            button.OnClick += OnBtnClickHandle;
        icon.GetInChildren<IRewardIcon>()?.ShowReward(RewardItemData);
        return icon;
    }

    private IEnumerator LoadFunctionCard(RewardItemData item, int draw)
    {
        if (Global.Assets.FunctionCardAssets == null)
            yield return Global.Assets.LoadFunctionCardAssets();
        if (IsStillShown(draw))
            LoadPrefab("Assets/FunctionCard/FunctionCardItem", "FunctionCard_", icon => ShowFunctionCard(icon, item));
    }

    private static void ShowFunctionCard(Node icon, RewardItemData item)
    {
        if (icon.GetInChildren<FunctionCardItem>() is not { } card)
            return;
        card.isReward = true;
        card.SetData(new FunctionCardData(item.PropertyName, FunctionCardMgr.Instance.CardIconDict[item.PropertyName], (int)item.Num, 1), false);
        card.SetIsEnable(false);
        card.HideSmallWords(icon.Scale.X);
    }

    private IEnumerator AddHelpButton(int draw)
    {
        Template? template = null;
        yield return GlobalAssets.LoadAsset<Template>(HelpButton, loaded => template = loaded);
        if (template != null && IsStillShown(draw))
            template.Create(_iconImage.Node).AnchoredPosition = _iconImage.Node.Size / 2;
    }

    private static int? PieceNumber(string key) =>
        key.StartsWith(PropertyNames.PuzzlePiece, StringComparison.Ordinal) && int.TryParse(key.AsSpan(PropertyNames.PuzzlePiece.Length), out int number) ? number : null;

    /// <summary>The usual picture until the puzzle's own one is here.</summary>
    private void SetPuzzlePiece(int piece, int draw)
    {
        SetIconSprite();
        var puzzle = PuzzleAssetsMgr.Instance;
        int skin = SkinId != 0 ? SkinId : puzzle.skinId;
        puzzle.CheckAndDownloadSkin(skin, isHere =>
        {
            if (isHere)
                CoroutineProxy.Start(PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPiecePath(skin, piece), sprite => ShowLate(sprite, draw)));
        });
    }

    private IEnumerator LoadMagicTreePiece(int subKey, int draw)
    {
        var tree = MagicTreeAssetsMgr.Instance;
        bool isHere = false;
        yield return tree.DownloadMagicTreeSkin(tree.UseSkinId, ok => isHere = ok, DownloadPriority.Insert, 1);
        if (isHere)
            yield return tree.LoadMagicTreeSpriteatlas(atlas => ShowLate(atlas?.Get("exchange_prop_" + subKey), draw));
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
        if (skinKey != null && !SkinUIMgr.Instance.IsSkinUIImagesReady(SkinUIMgr.Instance.GetSkinName(skinKey)))
            CoroutineProxy.Start(SkinUIMgr.Instance.DownloadSkinUIImage(skinKey));
    }
}
