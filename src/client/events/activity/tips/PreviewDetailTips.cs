/*
 * Fills the tips for rewards that start an activity. SetContent looks up the reward's row, sets
 * the title, shows the gain that GainOf can give at once, and then starts LoadGain. Subclasses
 * supply the text key and the first gain; those whose numbers stand in a requested table override
 * LoadGain and call ShowGain again when it arrives. The row can be null, and each subclass has a
 * gain for that case.
 */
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
        // This has to come before LoadGain, whose result replaces it. If the table has no fitting
        // entry, this text simply stays.
        ShowGain(GainOf(row));
        StartRoutine(LoadGain(row));
    }

    protected void ShowGain(object gain) => _discountText.Content = StringUtils.FormatLanguage(TextKey, gain);

    /// <summary>For gains that stand in a table that may not be here yet.</summary>
    protected virtual IEnumerator LoadGain(SnoutkinPropertyConfig? row)
    {
        // An iterator that ends at once, so SetContent can start it without asking whether a
        // subclass loads anything.
        yield break;
    }

    /// <summary>
    /// The path is built from the class name, so renaming a subclass also changes the path that is
    /// looked up.
    /// </summary>
    private protected static void Show<T>(RewardPreviewDetailTipsParam param) where T : TriggeredActivityTips =>
        Show(PreviewDetailTipsPath.DefaultPatch + typeof(T).Name, param);
}

public sealed class PreviewDetailTips_BetBlast : TriggeredActivityTips
{
    protected override string TextKey => "Triggered.Activity.BetBlast";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_BetBlast>(param);

    /// <summary>
    /// Takes the last entry of this SID whose MinOrbelle the player's island has reached. With
    /// entries from 1, 5 and 10, island 7 gets the one from 5, which relies on the table rising by
    /// MinOrbelle. Without a row, a table or a fitting entry, the player's present maximum is
    /// shown.
    /// </summary>
    protected override object GainOf(SnoutkinPropertyConfig? row) =>
        (row == null ? null : ConfigCenterMgr.Instance.GetConfig<SnoutkinBetMultipleBlastConfigAry>(ConfigKeys.SnoutkinBetMultipleBlastConfig))
            ?.Ary.LastOrDefault(bet => bet.SID == row!.SID && bet.MinOrbelle <= Global.UserData.IslandData.IslandId)?.Multiple ?? Global.UserData.BetData.MaxMultipleHere;
}

public sealed class PreviewDetailTips_SetBlast : TriggeredActivityTips
{
    protected override string TextKey => "Triggered.Activity.SetBlast";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_SetBlast>(param);

    /// <summary>
    /// Without a row there is no SID to look up, so the range that holds for the player now is
    /// shown.
    /// </summary>
    protected override object GainOf(SnoutkinPropertyConfig? row) =>
        row == null ? GuardCardMgr.Instance.GetCurAwardRateRange() : GuardCardMgr.Instance.GetAwardRateRange(row.SID);
}

public sealed class PreviewDetailTips_CardBoom : TriggeredActivityTips
{
    private const string Tag = "[CardBoomPreviewDetailTips]";
    private const int UsualPercent = 50;

    protected override string TextKey => "Triggered.Activity.CardBoom";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_CardBoom>(param);

    /// <summary>
    /// Stands in the text until LoadGain has both sums, and stays if either of them is 0.
    /// </summary>
    protected override object GainOf(SnoutkinPropertyConfig? row) => UsualPercent;

    /// <summary>What the event adds to a box, measured by what is in it anyway.</summary>
    protected override IEnumerator LoadGain(SnoutkinPropertyConfig? row)
    {
        var tables = ConfigCenterMgr.Instance;
        int box = Param.Reward.SubKey;
        long cardSum = 0, addSum = 0;
        // The second request begins when this one has finished, so both sums are set before they
        // are compared. A box that is missing from a table leaves its sum at 0.
        yield return tables.RequestConfig<SnoutkinGuardCardBoxConfigAry>(ConfigKeys.SnoutkinGuardCardBoxConfig,
            table => cardSum = CardsIn(table.Ary.FirstOrDefault(entry => entry.BoxId == box)?.RandBoxList));
        yield return tables.RequestConfig<SnoutkinCardsBoomConfigAry>(ConfigKeys.SnoutkinCardsBoomConfig,
            table => addSum = CardsIn(table.Ary.FirstOrDefault(entry => entry.BoxId == box)?.RandBoxList));
        Debug.Log(StringUtils.Format("{0} addSum: {1},cardSum:{2}", Tag, addSum, cardSum));
        // 15 extra cards on a box of 60 give 15 * 100 / 60 = 25 percent. An empty box would mean a
        // division by 0, and no extra cards would announce a gain of 0.
        if (addSum != 0 && cardSum != 0)
            ShowGain(addSum * 100f / cardSum);
    }

    /// <summary>
    /// A missing list counts as 0 cards, so callers can pass the result of a failed search.
    /// </summary>
    private static long CardsIn(IEnumerable<SnoutkinGuardCardBoxNum>? parts) => parts?.Sum(static part => part.RandBoxNum) ?? 0;
}

public sealed class PreviewDetailTips_IslandDiscount : TriggeredActivityTips
{
    protected override string TextKey => "Triggered.Activity.IslandDiscount";

    public static void Show(RewardPreviewDetailTipsParam param) => Show<PreviewDetailTips_IslandDiscount>(param);

    /// <summary>
    /// The present discount is shown first, and LoadGain replaces it if the table has an entry for
    /// this reward.
    /// </summary>
    protected override object GainOf(SnoutkinPropertyConfig? row) => IslandMgr.Instance.GetIslandDiscount();

    protected override IEnumerator LoadGain(SnoutkinPropertyConfig? row)
    {
        if (row == null)
            yield break;
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinIslandDiscountConfigAry>(ConfigKeys.SnoutkinIslandDiscount, table =>
        {
            int island = Global.UserData.IslandData.IslandId;
            // Both ends belong to the range: with entries for 1 to 20 and 21 to 40, island 20 gets
            // the first. Where ranges overlap, the later entry wins.
            if (table.Ary.LastOrDefault(entry => entry.SID == row.SID && entry.Min <= island && island <= entry.Max) is { } discount)
                ShowGain(discount.Discount);
        });
    }
}
