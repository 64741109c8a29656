/*
 * Puts a bubble on the top canvas that explains a tapped reward. Show starts a coroutine that
 * loads the template; Open then stores the parameter, lets the subclass fill the bubble through
 * SetContent, and finds its place. A tap on the mask ends it, and so does Update once the icon is
 * gone. The lucky box bubble draws what it has at once, then draws and places itself again when
 * the server has sent the contents.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Which reward a bubble explains, and the icon at which it points.</summary>
public sealed class RewardPreviewDetailTipsParam(RewardItemData reward, Node iconRectTrans)
{
    public RewardItemData Reward { get; private set; } = reward;
    public Node IconRectTrans { get; } = iconRectTrans;
    /// <summary>
    /// A null or destroyed icon, or one without a parent, fails the pattern and gives false. Of the
    /// active flags, just the parent's counts.
    /// </summary>
    public bool IsIconThere => IconRectTrans is { IsDestroyed: false, Parent.IsActive: true };

    /// <summary>
    /// Swaps the reward inside the same parameter object, so InitView finds the new one through
    /// Param.
    /// </summary>
    public void ResetReward(Reward record) => Reward = new RewardItemData(record);
}

public static class PreviewDetailTipsPath
{
    public const string DefaultPatch = "Assets/PreviewDetailTips/";
    public const string DiamondMagicCard = DefaultPatch + "PreviewDetailTips_DiamondMagicCard";
    public const string RandomDiamondCard = DefaultPatch + "PreviewDetailTips_RandomDiamondCard";
}

/// <summary>A bubble that explains a tapped reward until the next tap. What its template says can be all of it.</summary>
public class RewardPreviewDetailTipsBase : Component
{
    /// <summary>
    /// Paths being loaded now, shared by all bubbles: different templates may load side by side,
    /// the same one may not.
    /// </summary>
    private static readonly HashSet<string> s_loading = [];

    [Child] private RewardPreviewTipsAdapter _adapter = null!;
    [Child] private TipMask _tipsMask = null!;

    protected RewardPreviewDetailTipsParam Param { get; private set; } = null!;

    protected sealed override void Awake()
    {
        _tipsMask.SetOnClickCallback(Node.Destroy);
        OnAwake();
    }

    protected virtual void OnAwake() { }

    /// <summary>Fills the bubble; its place is found afterwards.</summary>
    protected virtual void SetContent() { }

    public static void Show(string path, RewardPreviewDetailTipsParam param) => CoroutineProxy.Start(DoShow(path, param));

    /// <summary>A second tap while the first bubble is being loaded is one too many.</summary>
    public static IEnumerator DoShow(string path, RewardPreviewDetailTipsParam param)
    {
        if (!s_loading.Add(path))
            yield break;
        Template? template = null;
        try
        {
            yield return GlobalAssets.LoadAsset<Template>(path, loaded => template = loaded);
        }
        finally
        {
            // Also frees the path when the load gave nothing; a path left here would refuse every
            // later tap on that template.
            s_loading.Remove(path);
        }
        // The load took time, so the icon is checked again: its page may have closed meanwhile.
        if (template != null && param.IsIconThere)
            template.Create<RewardPreviewDetailTipsBase>(Global.Canvas.Top.Node).Open(param);
    }

    private void Open(RewardPreviewDetailTipsParam param)
    {
        Param = param;
        _tipsMask.SetStatus(true);
        SetContent();
        SetPosition();
        Node.Find("Container")?.PunchScale(0.08f, 0.3f, 2);
    }

    /// <summary>It goes with the icon at which it points.</summary>
    protected override void Update()
    {
        if (!Param.IsIconThere)
            Node.Destroy();
    }

    protected void SetPosition()
    {
        if (Param.IconRectTrans.IsAlive())
            _adapter.SetTipsPosition(Param.IconRectTrans);
    }
}

/// <summary>What a lucky box can hold, and how far its sure prize is.</summary>
public sealed class RewardPreviewDetailTips : RewardPreviewDetailTipsBase
{
    [Child("Container/Content/Title")] private Text _titleText = null!;
    [Child("Container/Content/Rewards")] private Node _rewardContainer = null!;
    [Child("Container/Content/Item")] private Template _rewardItemPrefab = null!;
    [Child("Container/Content/Card")] private Node _cardInfo = null!;
    [Child("Container/Content/Card/Item")] private RewardPreviewItem _card = null!;
    [Child("Container/Content/Card/Text")] private Text _tipText = null!;
    [Child("Container/Content/Card/Fill")] private UIFillSlicedImage _progress = null!;
    [Child("Container/Content/Card/Progress")] private Text _progressText = null!;
    private readonly List<RewardPreviewItem> _previewItems = [];

    public static void Show(RewardPreviewDetailTipsParam param) => Show(PreviewDetailTipsPath.DefaultPatch + nameof(RewardPreviewDetailTips), param);

    protected override void SetContent()
    {
        InitView();
        // A box that already carries its contents needs no request. An empty one is shown by its
        // title until OnBoxData comes.
        if (Param.Reward is { PropertyName: PropertyNames.LuckyBox, InnerRewardList.Count: 0 } box)
            StartRoutine(RewardMgr.Instance.GetLuckyBoxData(box.SubKey, OnBoxData));
    }

    private void OnBoxData(GameGuardCardLuckShowRsp? reply)
    {
        // On a failed reply, or one without a box, the first drawing stays. The bubble may also
        // have been tapped away during the wait.
        if (reply is not { Head.Code: 0, Box: { } box } || !this.IsAlive())
            return;
        Param.ResetReward(box);
        InitView();
        SetPosition();
    }

    private void InitView()
    {
        var box = Param.Reward;
        _titleText.Content = PropertyUtils.GetShopProductName(box.PropertyName, box.SubKey);
        // A magic card stands first and is the one that is sure to come.
        var sure = box.InnerRewardList is [var first, ..] && RewardMgr.IsMagicCardType(first.PropertyName) ? first : null;
        _cardInfo.SetActive(sure != null);
        if (sure != null)
            ShowSureCard(sure, box);
        // With a magic card A before B and C, A goes to the card and the row gets B and C, so A is
        // not shown twice.
        new RewardData(sure == null ? box.InnerRewardList : box.InnerRewardList[1..]).ShowByAutoLoadPreviewItem(_rewardItemPrefab, _rewardContainer, _previewItems);
    }

    private void ShowSureCard(RewardItemData card, RewardItemData box)
    {
        // CurTick counts the openings still to go. With a TotalTick of 10 and a CurTick of 3, the
        // tip says 3, the bar stands at 0.7 and the text reads 7/10.
        long opened = box.TotalTick - box.CurTick;
        _card.SetItem(card);
        _tipText.Content = StringUtils.FormatLanguage("LuckyBox.RewardTips", box.CurTick);
        // The cast comes before the division, which would otherwise drop the fraction and give 0
        // until the end. A total of zero leaves the bar empty.
        _progress.sliceFillAmount = box.TotalTick > 0 ? (float)opened / box.TotalTick : 0;
        _progressText.Content = StringUtils.Format("{0}/{1}", opened, box.TotalTick);
    }
}
