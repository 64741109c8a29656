/*
 * Turns TriggerActivity rewards into running activities with icons on the main screen.
 * TriggerActivityPropsHandle retires the activities of the same names, then lets
 * CreateMainEntranceItem build each new one from its config row and add the icon through
 * AddEntrance. The icons gather in one list and stay outside the automatic layout while they slide
 * in; after a pause for settling, the first method hands them over to it.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Rewards that are no goods but the start of a short activity.
public sealed partial class RewardMgr
{
    private const string Tag = "[RewardMgr] ", EntranceTemplate = "Assets/MainEntrance/MainEntranceItem_Normal";
    private const float EntranceHeight = 94, EntranceOutside = 160, SettleSeconds = 1.2f;

    public IEnumerator TriggerActivityPropsHandle(List<RewardItemData> rewardList)
    {
        var starts = rewardList.FindAll(static item => item.PropertyName == PropertyNames.TriggerActivity);
        if (starts.Count == 0)
            yield break;
        // The old activities all go before the first new one is made, since AddEntrance works out
        // an icon's height from the number of activities present.
        starts.ForEach(static item => Retire(ActivityCenterMgr.GetActivityNameByRewardItem(item)));
        yield return Yielders.GetWaitForSeconds(0.1f);
        var entrances = new List<MainEntranceItem>();
        foreach (var item in starts)
        {
            yield return CreateMainEntranceItem(item, entrances);
            yield return null;
        }
        yield return Yielders.GetWaitForSeconds(SettleSeconds);
        // An icon may have been destroyed during the waits, so each is checked before use.
        foreach (var entrance in entrances)
            if (entrance.IsAlive() && entrance.Get<LayoutElement>() is { } place)
            {
                place.IgnoreLayout = false;
                // Takes the icon's rank in the activity list, so that the column shows the same
                // order as the data.
                entrance.Node.SiblingIndex = ActivityCenterMgr.Instance.GetPositionVaildActivityDatas(entrance.Position).IndexOf(entrance.Data!);
            }
    }

    /// <summary>
    /// Does nothing if no activity of that name is there. CreateMainEntranceItem calls it again, so
    /// when two rewards in one list start the same activity, the later one replaces the data of the
    /// earlier.
    /// </summary>
    private static void Retire(string activityName)
    {
        if (ActivityCenterMgr.Instance.GetActivityData(activityName) is not { } running)
            return;
        ActivityCenterMgr.Instance.RemoveActivityData(activityName);
        running.SetDoneStatus(true);
    }

    /// <summary>Starts one activity anew, and adds its icon to the edge of the main screen.</summary>
    public IEnumerator CreateMainEntranceItem(RewardItemData rewardItemData, List<MainEntranceItem> entranceList)
    {
        Debug.Log(Tag + "CreateMainEntranceItem PropertyName:" + rewardItemData.PropertyName,
            StringUtils.Format("SubKey:{0}, Incr:{1}, ", rewardItemData.SubKey, rewardItemData.Incr),
            StringUtils.Format("LeftSecond:{0}, CurTick:{1}", rewardItemData.LeftSecond, rewardItemData.CurTick));
        string name = ActivityCenterMgr.GetActivityNameByRewardItem(rewardItemData);
        if (name.Length == 0)
        {
            Debug.Log(Tag + "no activity is started by an item of kind " + rewardItemData.SubKey);
            yield break;
        }
        Retire(name);
        // Incr serves here as the key of the config row, not as an amount.
        if (ActivityCenterMgr.Instance.GetActPropsConfig(rewardItemData.Incr) is not { } row)
        {
            Debug.Log(Tag + "CreateMainEntranceItem config is null");
            yield break;
        }
        var json = new JObject
        {
            ["SID"] = row.SID, ["id"] = name, ["countdown"] = rewardItemData.LeftSecond, ["location"] = (int)row.Location,
            ["redStatus"] = 1, ["weight"] = row.Weight, ["open"] = row.MinOrbelle, ["close"] = row.MaxOrbelle,
        };
        var activity = ActivityCenterMgr.Instance.AppendNewActivityData(json);
        activity.IsActPropsTrigger = true;
        Debug.Log(Tag + "json:" + json.ToString(Newtonsoft.Json.Formatting.None));
        // CardsBoom gets no icon from this method, but both events below are still raised for it.
        if (name == ActivityName.CardsBoom)
            Debug.Log(Tag + "ActPropsTriggerEvent CardsBoom");
        else
            yield return AddEntrance(activity, (ActivityPosition)row.Location, entranceList);
        EventCenter.Invoke(EventNames.ActPropsTriggerEvent, activity);
        EventCenter.Invoke(EventNames.RefreshMainEntranceUI);
    }

    /// <summary>The icon slides in from outside, below those that are there; afterwards the column takes it over.</summary>
    private static IEnumerator AddEntrance(ActivityData activity, ActivityPosition position, List<MainEntranceItem> entranceList)
    {
        Template? template = null;
        // The asset arrives through the callback. If it or the parent node is missing, only the
        // icon is left out: the activity is already registered and the caller still raises its
        // events.
        yield return GlobalAssets.LoadAsset<Template>(EntranceTemplate, loaded => template = loaded);
        bool isLeft = position == ActivityPosition.TopLeft;
        if (template == null || UIMainEntrance.Instance?.Node.Find(isLeft ? "Panel/Left/LeftUp" : "Panel/Right/RightUp") is not { } parent)
            yield break;
        var item = template.Create<MainEntranceItem_Normal>(parent);
        // The layout would otherwise put the icon in its place at once and spoil the slide;
        // TriggerActivityPropsHandle switches this back.
        if (item.Get<LayoutElement>() is { } place)
            place.IgnoreLayout = true;
        yield return Yielders.GetWaitForSeconds(0.1f);
        // The main screen can go away during the wait, and the icon with it.
        if (!item.IsAlive())
            yield break;
        // The count is read after the activity was appended. A count of 2 gives a height of -2 *
        // 94 - 47 = -235, and the sign of 160 puts the icon beyond the left or right edge.
        int count = ActivityCenterMgr.Instance.GetPositionVaildActivityDatas(position).Count;
        item.Node.LocalPosition = (isLeft ? -EntranceOutside : EntranceOutside, -count * EntranceHeight - EntranceHeight / 2);
        parent.Get<MainEntranceAnchor>()?.SetItemDict(activity.ID, item);
        item.SetItem(activity, position);
        item.Node.Name = "MainEntrance_" + activity.ID;
        entranceList.Add(item);
        item.PlayApearAnimation(null);
    }
}
