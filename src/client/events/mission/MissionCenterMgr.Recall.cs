/*
 * Looks after recalling friends: it fetches the list, sends the calls, claims the boxes and keeps
 * track of the selected rows. The box and selection methods work on RecallFriendsData, which
 * RequestCallbackInfo fills.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Friends who have stopped playing.
public sealed partial class MissionCenterMgr
{
    private bool _getCallbackReward;

    /// <summary>None before the first answer.</summary>
    public RecallFriendsData? RecallFriendsData { get; private set; }

    /// <summary>
    /// Without a reply the old data stays and the callback is not called.
    /// </summary>
    public IEnumerator RequestCallbackInfo(Action<RecallFriendsData> callback) => HTTP.Ask(URLs.GetCallBackInfo, null, reply =>
    {
        if (reply == null)
            return;
        RecallFriendsData = new RecallFriendsData(reply);
        callback(RecallFriendsData);
    });

    public static IEnumerator RequestFriendsCallback(string fuids, int flag, Action<bool>? callback) =>
        HTTP.Ask(URLs.UserFriendCallback, new WebForm { { "fuid", fuids }, { "flag", flag } }, reply =>
        {
            long energy = JsonUtils.GetLong(JsonUtils.GetJson(reply, "data"), PropertyNames.Energy);
            // The answer carries the new total, not a gain: with 50 in hand, 60 sets 60, while 50
            // or less changes nothing.
            if (energy > Global.UserData.Energy.Value)
            {
                Global.UserData.Energy.realValue = energy;
                EnergyChangeAnimat.ShowWithResumeValue();
            }
            callback?.Invoke(reply != null);
        });

    /// <param name="index">The box, counted from 0.</param>
    public IEnumerator RequestGetCallbackReward(int index, Action<bool>? callback)
    {
        // While one claim is under way a second ends at once, without calling its callback.
        if (_getCallbackReward)
            yield break;
        _getCallbackReward = true;
        try
        {
            yield return HTTP.Ask(URLs.GetCallbackReward, new WebForm { { "num", index } }, reply =>
            {
                if (reply != null)
                    OnBoxOpened(index, JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "reward"));
                callback?.Invoke(reply != null);
            });
        }
        finally
        {
            _getCallbackReward = false;
        }
    }

    private void OnBoxOpened(int index, JToken? reward)
    {
        if (reward != null)
            new RewardDisplayInfo(reward).Display();
        // An index outside the list is passed over. The step is reset before the event, so that
        // listeners find the box already emptied.
        if (RecallFriendsData?.GiftBoxData.ElementAtOrDefault(index) is { } box)
            box.Step = 0;
        EventCenter.Invoke(EventNames.RecallClaimedReward);
    }

    private List<RecallItemData> Rows => RecallFriendsData?.Friends ?? [];

    public void SelectedAllFriendsHandle(bool isSelected) => Rows.ForEach(row => row.Selected = isSelected);
    /// <summary>
    /// Also true when there are no rows, or no data yet.
    /// </summary>
    public bool IsSelectedAll() => Rows.TrueForAll(static row => row.Selected);
    public List<GameFriendData> GetSendFriendsData() => [.. Rows.Where(static row => row.Selected).Select(static row => row.FriendData)];
}
