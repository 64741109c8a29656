/*
 * Shows one reward as a scaled icon with its amount; calling SetItem again redraws it. SetItem
 * stores the reward first, because the amount, picture and scale steps all read it back from
 * RewardItemData. SetIconSprite looks for a picture among the template's sprites, then in a skin,
 * and leaves the rest to a loading routine. The scale comes from one table, built in Awake or by
 * SetItem if that runs earlier.
 */
namespace Snoutkin.Client;

/// <summary>One reward as a picture with its amount: the icon of every list of rewards.</summary>
public partial class RewardPreviewItem : Component
{
    public sealed class SpecialSpriteInfo
    {
        public string PropertyName = "";
        public Sprite? Sprite;
    }

    public sealed class SpecialScaleInfo
    {
        public string PropertyName = "";
        public float Scale = 1;
    }

    private const string Tag = "[RewardPreviewItem]";
    private const float LargestIcon = 120;

    /// <summary>
    /// Filled once, when the class is first used, so later changes to the feature scales do not
    /// reach it. A reward key listed twice would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, float> _defaultScaleDict = Features.All.Rewards.ToDictionary(static entry => entry.Key, static entry => entry.Value.Scale);

    [FromTemplate] private string _numFormat = "{0}";
    [FromTemplate] private float _normalScale = 1;
    /// <summary>
    /// Searched with Find, so the first entry for a property wins; in _specialScaleList the last
    /// one does.
    /// </summary>
    [FromTemplate] private List<SpecialSpriteInfo> _specialSpriteList = [];
    [FromTemplate] private List<SpecialScaleInfo> _specialScaleList = [];
    [FromTemplate] private string _skinName = "";

    /// <summary>Amounts that the set blast raises are shown in red while it runs.</summary>
    [FromTemplate] private bool _applySetBlastStatus;
    [Child("Icon", Optional = true), FromTemplate] private Image _iconImage = null!;
    [Child("Num", Optional = true), FromTemplate] private Text? _numText = null;
    private readonly Dictionary<string, float> _finalScaleDict = [];
    private readonly List<Node> _added = [];
    private Text? _setBlastNumText;
    private Button _iconButton = null!;
    private Routine? _iconLoaderCo;
    private bool _clickable = true;

    /// <summary>Counts the draws: what a load brings for an earlier one is dropped.</summary>
    private int _draw;

    public RewardItemData? RewardItemData { get; set; }

    /// <summary>Draws puzzle pieces of another puzzle than the running one.</summary>
    public int SkinId { get; set; }
    public bool isShowDesc { get; set; }

    protected override void Awake()
    {
        _iconButton = _iconImage.Node.GetOrAdd<Button>();
        _iconButton.OnClick += OnBtnClickHandle;
        SetupDefaultScale();
    }

    protected override void OnDestroy()
    {
        // The routine is stopped before the request is unloaded, so it cannot go on filling an
        // icon that is being destroyed.
        StopIconLoaderCo();
        _request?.Unload();
    }

    /// <summary>
    /// Template scales go in first and TryAdd does not overwrite them, so they stand as written,
    /// without _normalScale. With a _normalScale of 0.5, a default of 0.8 becomes 0.4, while a
    /// special scale of 0.8 stays 0.8.
    /// </summary>
    private void SetupDefaultScale()
    {
        _finalScaleDict.Clear();
        foreach (var special in _specialScaleList)
            _finalScaleDict[special.PropertyName] = special.Scale;
        foreach (var (key, scale) in _defaultScaleDict)
            _finalScaleDict.TryAdd(key, _normalScale * scale);
    }

    /// <summary>Counts from the next draw on.</summary>
    public void ChangeNormalScale(float scale)
    {
        _normalScale = scale;
        SetupDefaultScale();
    }

    public void DisableClick() => _clickable = false;
    public Text? GetNumText() => _numText;

    /// <summary>Shows the icon with a reward, or hides it.</summary>
    public virtual void SetItem(RewardItemData? itemData)
    {
        // Null only hides the node; RewardItemData keeps the reward drawn before.
        Node.SetActive(itemData != null);
        if (itemData == null)
            return;
        RewardItemData = itemData;
        // In a part of the window that is not shown yet it has not come to life.
        if (_finalScaleDict.Count == 0)
            SetupDefaultScale();
        SetNum();
        if (itemData.PropertyName == PropertyNames.LuckyBox)
            GetLuckyConfig(itemData);
        else
            SetIcon(itemData);
    }

    private void SetNum()
    {
        if (_numText == null)
            return;
        var target = _numText;
        if (_applySetBlastStatus && GuardCardMgr.Instance.IsSetBlastOnline() && GuardCardMgr.Instance.IsSetBlastSpecialItem(RewardItemData!.PropertyName))
        {
            // The red label is made at first need and then kept. One of the two labels is emptied
            // before the amount is written to the other, so the number does not appear twice.
            target = _setBlastNumText ??= RedCopyOf(_numText);
            _numText.Content = "";
        }
        else if (_setBlastNumText != null)
        {
            _setBlastNumText.Content = "";
        }
        PropertyUtils.SetRewardNumText(target, RewardItemData!, _numFormat);
    }

    private static Text RedCopyOf(Text text)
    {
        // A stretched child covers the same area as the plain label and moves with it. Hiding the
        // plain label's node, instead of emptying its text, would hide this copy too.
        var node = new Node("SetBlastNum", text.Node);
        node.Stretch();
        var copy = node.Add<Text>();
        (copy.Font, copy.FontSize, copy.Alignment, copy.RaycastTarget) = (text.Font, text.FontSize, text.Alignment, false);
        TextCss.UpdateFontColor(copy);
        return copy;
    }

    /// <summary>The picture that most rewards have.</summary>
    internal void SetIconSprite()
    {
        var item = RewardItemData!;
        var special = _specialSpriteList.Find(entry => entry.PropertyName == item.PropertyName);
        // A skin name from the template wins over the one looked up for the reward. An empty name
        // means that no skin is asked.
        string skin = _skinName.Length > 0 ? _skinName
            : Global.Assets.RewardAssets?.GetSkinName(PropertyUtils.GetPropertyName(item.PropertyName, item.SubKey)) ?? "";
        if ((special?.Sprite ?? (skin.Length > 0 ? SkinUIMgr.Instance.GetSpriteFromImages(skin, item.PropertyName) : null)) is { } sprite)
        {
            SetIconSprite(sprite);
            return;
        }
        _iconImage.Node.SetActive(true);
        SetScale(_iconImage.Node);
        // CoroutineProxy runs the routine, not this component, so the handle is kept for
        // StopIconLoaderCo to end it.
        _iconLoaderCo = CoroutineProxy.Start(PropertyUtils.SetRewardIcon(_iconImage, item));
    }

    /// <summary>Pictures of downloaded skins can be larger than icons.</summary>
    internal void SetIconSprite(Sprite? sprite)
    {
        _iconImage.Node.SetActive(true);
        _iconImage.Sprite = sprite;
        _iconImage.SetNativeSize();
        SetScale(_iconImage.Node);
        // The cap is measured on the unscaled native size and multiplied onto the scale just set.
        // A 240 by 180 picture with a table scale of 0.8 gets 0.8 * 120 / 240 = 0.4 and is drawn
        // 96 wide. SetScale assigns afresh, so repeated draws do not shrink it further.
        float size = Math.Max(_iconImage.Node.Width, _iconImage.Node.Height);
        if (size > LargestIcon)
            _iconImage.Node.Scale *= LargestIcon / size;
    }

    /// <summary>
    /// Rewards missing from the table fall back to _normalScale.
    /// </summary>
    private void SetScale(Node scaleTrans) => scaleTrans.Scale = _finalScaleDict.GetValueOrDefault(RewardItemData!.PropertyName, _normalScale);

    private void StopIconLoaderCo()
    {
        CoroutineProxy.Stop(_iconLoaderCo);
        _iconLoaderCo = null;
    }
}
