/*
 * Turns property keys and reward JSON into what the screen shows: asset names, translated names,
 * icons, amounts and lists of RewardItemData. GetPropertyName joins key and sub key into the name
 * by which GetPropertySprite finds an icon, and SetPropertyIcon puts that icon on an image. The
 * Parse methods each read another shape of reward data into the same list type. The class keeps no
 * changing state, so its methods can be called in any order.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>How properties and rewards are called, drawn and counted on the screen.</summary>
public static class PropertyUtils
{
    private const string MissingIcon = "unknow";

    /// <summary>
    /// Keys that take an underscore before the number; the others have it directly behind them.
    /// </summary>
    private static readonly string[] _underlineKeys = [PropertyNames.IndentProp, PropertyNames.LuckyBox, PropertyNames.SeasonBox, PropertyNames.TriggerActivity];
    /// <summary>
    /// Keys whose shop name is the same for each sub key.
    /// </summary>
    private static readonly string[] _oneNameKeys = [PropertyNames.PicFrame, PropertyNames.MagicCardDiamond];

    /// <summary>The key of one kind: "luckyBox_101", "Piece3".</summary>
    public static string GetPropertyName(string key, int subItemKey)
    {
        // Sub keys count from 1; 0 or less means the property as a whole.
        if (subItemKey < 1)
            return key;
        return key + (_underlineKeys.Contains(key) ? "_" : "") + subItemKey.ToString(CultureInfo.InvariantCulture);
    }

    public static string GetShopProductName(string key, int subKey)
    {
        // Text keys have no underscore, unlike asset names: "Piece" with 3 looks for
        // "Store.PropertyName.Piece3" and falls back to "Store.PropertyName.Piece" if the language
        // lacks it.
        string name = "Store.PropertyName." + key, ofKind = name + subKey.ToString(CultureInfo.InvariantCulture);
        return Language.GetText(subKey >= 1 && !_oneNameKeys.Contains(key) && Language.ContainsKey(ofKind) ? ofKind : name);
    }

    /// <summary>"Coins ×1.2B, Energy ×40": what somebody has won, in one line.</summary>
    public static string ListText(IEnumerable<RewardItemData> rewards) =>
        string.Join(", ", rewards.Select(static reward => WithAmount(GetShopProductName(reward.PropertyName, reward.SubKey), reward.Num)));

    /// <summary>"Coins ×1.2B": an amount behind a name is always written like this.</summary>
    public static string WithAmount(string name, long amount) => name + "\u00A0×" + StringUtils.FormatBigNumber(amount, 1);

    /// <summary>For a product that is not just one reward.</summary>
    public static string GetShopProductName(int buyType) =>
        Language.GetText("Store.PropertyName." + buyType.ToString(CultureInfo.InvariantCulture));

    /// <summary>The icon, in the look that is in force; a kind without one of its own has its property's. None for an unknown property.</summary>
    public static Sprite? GetPropertySprite(string key, int subItemKey, string? skinName = "")
    {
        string name = GetPropertyName(key, subItemKey);
        var icons = Global.Assets.RewardAssets;
        // A skin named by the caller wins. Otherwise the reward assets name one for this kind, and
        // if they have none the dressed icon is skipped.
        if (string.IsNullOrEmpty(skinName))
            skinName = icons?.GetSkinName(name);
        var dressed = string.IsNullOrEmpty(skinName) ? null : SkinUIMgr.Instance.GetSpriteFromImages(skinName, name);
        return dressed ?? icons?.Get(name) ?? icons?.Get(key);
    }

    /// <summary>
    /// Has no wait in it, but as an iterator it does nothing until it is run as a routine. If the
    /// image is gone, the callback is not called either.
    /// </summary>
    public static IEnumerator SetPropertyIcon(Image? image, string key, int subItemKey, Action? callback = null)
    {
        if (!image.IsAlive())
            yield break;
        image.Sprite = GetPropertySprite(key, subItemKey) ?? Global.Assets.RewardAssets?.Get(MissingIcon);
        // Has to follow the new sprite, whose size it takes.
        image.SetNativeSize();
        callback?.Invoke();
    }

    public static IEnumerator SetRewardIcon(Image? image, RewardItemData reward, Action? callback = null) =>
        SetPropertyIcon(image, reward.PropertyName, reward.SubKey, callback);

    /// <summary>
    /// The format needs a {0} for the amount. Activity props do not use it, as they show their
    /// duration instead.
    /// </summary>
    public static void SetRewardNumText(Text? text, RewardItemData reward, string numFormat)
    {
        if (!text.IsAlive())
            return;
        text.Node.SetActive(true);
        if (reward.PropertyName == PropertyNames.TriggerActivity)
        {
            // Whole minutes; the division drops the rest.
            long minutes = ActivityCenterMgr.Instance.GetActPropsExpireTime(reward.Incr) / NewDays.SecondPerMinute;
            text.Content = StringUtils.FormatLanguage("Triggered.Activity.PropsName", minutes);
            return;
        }
        // A range from 5 to 10 becomes "5~10" and goes into the format as one piece, so "+{0}"
        // gives "+5~10".
        string amount = reward.IsRangeValue()
            ? StringUtils.Format("{0}~{1}", StringUtils.FormatBigNumber(reward.MinNum, 1), StringUtils.FormatBigNumber(reward.MaxNum, 1))
            : StringUtils.FormatBigNumber(reward.MinNum, 1);
        text.Content = StringUtils.Format(numFormat, amount);
    }

    /// <summary>An object with an amount for each key.</summary>
    public static List<RewardItemData> ParseRewardJson(JToken? json) =>
        json is JObject members ? [.. members.Properties().Select(static m => Item(m.Name, JsonUtils.ToLong(m.Value)))] : [];

    /// <summary>
    /// JSON names are matched with their capitals, so these two shapes need a reader each.
    /// </summary>
    public static List<RewardItemData> ParseRewardJsonWithKeyNum(JToken? json) => Items(json, "Key", "Num");
    public static List<RewardItemData> ParseRewardJsonWithTypeNum(JToken? json) => Items(json, "type", "num");

    private static List<RewardItemData> Items(JToken? json, string key, string num) =>
        [.. JsonUtils.ToArray(json).Select(item => Item(JsonUtils.GetString(item, key), JsonUtils.GetLong(item, num)))];

    /// <summary>
    /// A fixed amount is a range whose ends are equal.
    /// </summary>
    private static RewardItemData Item(string key, long num) => new(key, num, num);

    /// <summary>
    /// Null gives an empty list. An ID too large for an int wraps round instead of throwing.
    /// </summary>
    public static List<RewardItemData> ParseReward(IEnumerable<Reward>? rewards) =>
        [.. (rewards ?? []).Select(static r => new RewardItemData(PropertyNames.GetPropertyName(r.PropID), r.Min, r.Max, unchecked((int)r.ID)))];

    public static List<RewardItemData> ParseRewardWithJson(JToken? json) =>
        [.. JsonUtils.ToArray(json).Select(static item => new RewardItemData(item))];

    /// <summary>
    /// The reward's own sub key comes first; 0 counts as not set, and the number is then read from
    /// the name. That takes exactly one underscore: "luckyBox_101" gives 101, but "a_b_3" splits
    /// into three parts and gives 0.
    /// </summary>
    public static int GetSubKey(RewardItemData reward) => reward.SubKey != 0 ? reward.SubKey : GetSubKey(reward.PropertyName);

    /// <summary>The number at the end of "luckyBox_101"; 0 without one.</summary>
    public static int GetSubKey(string key) =>
        key.Split('_') is [_, var number] && int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out int subKey) ? subKey : 0;
}
