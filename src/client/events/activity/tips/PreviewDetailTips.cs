using System.Collections;

namespace Snoutkin.Client;

/// <summary>Explains a reward that starts an activity: how long it lasts and what it brings.</summary>
public abstract class TriggeredActivityTips : RewardPreviewDetailTipsBase
{
    [Child("Container/Content/Title")] private Text _titleText = null!;
    [Child("Container/Content/Text")] private Text _discountText = null!;

    /// <summary>The text key; its number is the gain.</summary>
    protected abstract string TextKey { get; }

    /// <summary>What the reward brings; without a row, what the player has now.</summary>
    protected abstract object GainOf(SnoutkinPropertyConfig? row);

    protected sealed override void SetContent()
    {
        var row = ActivityCenterMgr.Instance.GetActPropsConfig(Param.Reward.Incr);
        _titleText.Content = row == null ? PropertyUtils.GetShopProductName(Param.Reward.PropertyName, Param.Reward.SubKey)
            : StringUtils.FormatLanguage("Triggered.Activity.Tips.Title", row.Expire / NewDays.SecondPerMinute);
        ShowGain(GainOf(row));
        StartRoutine(LoadGain(row));
    }

    protected void ShowGain(object gain) => _discountText.Content = StringUtils.FormatLanguage(TextKey, gain);

    /// <summary>For gains that stand in a table that may not be here yet.</summary>
    protected virtual IEnumerator LoadGain(SnoutkinPropertyConfig? row)
    {
        yield break;
    }

    private protected static void Show<T>(RewardPreviewDetailTipsParam param) where T : TriggeredActivityTips =>
        Show(PreviewDetailTipsPath.DefaultPatch + typeof(T).Name, param);
}

public sealed class PreviewDetailTips_BetBlast : TriggeredActivityTips
{
    protected override string TextKey => "Triggered.Activity.BetBlast";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_BetBlast>(param);

    protected override object GainOf(SnoutkinPropertyConfig? row) =>
        (row == null ? null : ConfigCenterMgr.Instance.GetConfig<SnoutkinBetMultipleBlastConfigAry>(ConfigKeys.SnoutkinBetMultipleBlastConfig))
            ?.Ary.LastOrDefault(bet => bet.SID == row!.SID)?.Multiple ?? Global.UserData.BetData.MaxMultiple;
}

public sealed class PreviewDetailTips_SetBlast : TriggeredActivityTips
{
    protected override string TextKey => "Triggered.Activity.SetBlast";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_SetBlast>(param);

    protected override object GainOf(SnoutkinPropertyConfig? row) => GuardCardMgr.Instance.GetCurAwardRateRange();
}

public sealed class PreviewDetailTips_CardBoom : TriggeredActivityTips
{
    private const int UsualPercent = 50;

    protected override string TextKey => "Triggered.Activity.CardBoom";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_CardBoom>(param);

    protected override object GainOf(SnoutkinPropertyConfig? row) => UsualPercent;
}

public sealed class PreviewDetailTips_IslandDiscount : TriggeredActivityTips
{
    protected override string TextKey => "Triggered.Activity.IslandDiscount";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_IslandDiscount>(param);

    protected override object GainOf(SnoutkinPropertyConfig? row) => IslandMgr.Instance.GetIslandDiscount();

    protected override IEnumerator LoadGain(SnoutkinPropertyConfig? row)
    {
        if (row == null)
            yield break;
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinIslandDiscountConfigAry>(ConfigKeys.SnoutkinIslandDiscount, table =>
        {
            int island = Global.UserData.IslandData.IslandId;
            if (table.Ary.LastOrDefault(entry => entry.SID == row.SID && entry.Min <= island && island <= entry.Max) is { } discount)
                ShowGain(discount.Discount);
        });
    }
}

/// <summary>What a season's box holds, and how near it is to a card that is new for sure.</summary>
public sealed class PreviewDetailTips_SeasonBox : RewardPreviewDetailTipsBase
{
    [Child("Container/Content/Title")] private Text _titleText = null!;
    [Child("Container/Content/Cards/Num")] private Text _numText = null!;
    [Child("Container/Content/Must")] private Text _mustText = null!;
    [Child("Container/Content/Diamond")] private Text _diamondCardMustGainText = null!;
    [Child("Container/Content/Opened")] private Text _diamondCardHasGainText = null!;

    public static void Show(RewardPreviewDetailTipsParam param) =>
        Show(PreviewDetailTipsPath.DefaultPatch + nameof(PreviewDetailTips_SeasonBox), param);

    protected override void SetContent()
    {
        int box = Param.Reward.SubKey;
        long extra = SeasonBoxMgr.Instance.GetCardsBoomExtraNum(box);
        var row = SeasonBoxMgr.Instance.GetBoxConfig(box);
        _titleText.Content = row == null ? PropertyUtils.GetShopProductName(Param.Reward.PropertyName, box) : SeasonCardMgr.Instance.TitleOf(row.SID);
        _numText.Content = (row == null ? "" : StringUtils.Format("X{0}", row.CardNum)) + (extra > 0 ? StringUtils.Format("+{0}", extra) : "");
        SetInfo(null);
        StartRoutine(SeasonBoxMgr.Instance.GetBoxInfo(box, info =>
        {
            SetInfo(info);
            SetPosition();
        }));
    }

    private void SetInfo(SeasonBoxInfo? info)
    {
        _mustText.Node.SetActive(info is { NewCardMaxTimes: > 0 });
        _diamondCardMustGainText.Node.SetActive(info is { HasDiamondCard: true });
        _diamondCardHasGainText.Node.SetActive(info is { HasDiamondCard: true, NeedShowDiamondMaxTimesTips: true });
        if (info == null)
            return;
        _mustText.Content = StringUtils.FormatLanguage("SeasonBox.RewardTips", info.NewCardCurrentTimes, info.NewCardMaxTimes);
        _diamondCardMustGainText.Content = StringUtils.FormatLanguage("RewardPreview.Box.MustOutput", info.DiamondCardMaxTimes);
        _diamondCardHasGainText.Content = StringUtils.FormatLanguage("RewardPreview.SeasonBox.DiamondCard.Tips.HasOpenTimes", info.DiamondCardCurrentTimes, info.DiamondCardMaxTimes);
    }
}
