/*
 * Asks the server for the orders and for what they pay, and brings the answers into Data,
 * tradeData and the fruit counts. RequestData loads the whole state, RequestMissionReward pays one
 * order, RequestBatchReward pays the finished batch and takes in the next, and RefreshBatch buys
 * off the wait. Counts are stored before order states are worked out, since those states depend on
 * them.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What the server is asked.
public sealed partial class IndentMissionMgr
{
    /// <summary>
    /// When data is there and force is false, the enumerator is empty: nothing is asked and no
    /// event is sent.
    /// </summary>
    public IEnumerator RequestData(bool force) => !force && IsDataBack ? Enumerable.Empty<object>().GetEnumerator() : HTTP.Ask(URLs.IndentMissionData, null, reply =>
    {
        if (JsonUtils.GetJson(reply, "data") is not { } data)
        {
            // A failed forced request sets the flag to false, so the next plain request asks
            // again. A failed plain one leaves it as it was.
            IsDataBack &= !force;
            return;
        }
        // Replaced before TakeBatch, because TakeCounts writes the traded numbers into it; the
        // other way round they would land in the old object.
        tradeData = new TradeData(data);
        TakeBatch(data);
        // Set before the event, so that listeners already find the data marked as there.
        IsDataBack = true;
        EventCenter.Invoke(EventNames.OnIndentMissionDataBack);
        if (force)
            RefreshPanel();
        if (!IsActNotice)
            Record?.RefreshNoticeStatus();
    });

    /// <summary>The counts come first, so that the new orders know them.</summary>
    private void TakeBatch(JToken? json)
    {
        foreach (var kind in JsonUtils.GetArray(json, "extra"))
            TakeCounts(JsonUtils.GetInt(kind, "subType"), kind);
        // The batch is replaced whole. An order object kept from before is no longer part of Data
        // and is not refreshed with it.
        Data = new IndentMissionBatchData(json);
    }

    private void TakeCounts(int kind, JToken? json)
    {
        // The server sends the number owned, not the change, so it overwrites the old count.
        _dictPropNum[kind] = JsonUtils.GetInt(json, "num");
        if (tradeData != null)
            tradeData.friendSendDict[kind] = JsonUtils.GetInt(json, "tradeNum");
    }

    /// <param name="callback">Whether the order was paid.</param>
    public void RequestMissionReward(IndentMissionData order, Action<bool> callback)
    {
        if (order.MissionStatus != IndentMissionStatus.Reach)
        {
            callback(false);
            return;
        }
        GameStateUtils.ActiveLoadingUntil(HTTP.AskData(URLs.IndentMissionSimpleReward, new WebForm { { "id", order.MissionId } }, data =>
        {
            if (data == null)
            {
                callback(false);
                return;
            }
            // The new count has to be in before FinishMission, which compares it with other orders
            // of the kind. With 10 fruits and orders for 6 and 5, paying the first leaves 4, and
            // the second falls from Reach back to Collecting.
            TakeCounts(order.SubKey, data);
            Data.FinishMission(order.MissionId);
            callback(true);
            new RewardDisplayInfo(JsonUtils.GetJson(data, "rewards")).SetCompleteCallback(OnOrderPaid).Display();
        }));
    }

    private void OnOrderPaid()
    {
        // The batch status is worked out only now, after the reward has been shown. Paying the
        // last open order can make it Reach, and then the effect window opens.
        Data.CalculateStatus();
        RefreshPanel();
        if (Status == IndentMissionBatchStatus.Reach)
            UIManager.Open(WinID.IndentMissionEffect, onClose: static _ => RefreshPanel());
    }

    /// <summary>The reward for all orders together; the answer brings the next ones.</summary>
    public void RequestBatchReward()
    {
        // The flag stops a second press from asking twice while an answer is on its way.
        if (Status != IndentMissionBatchStatus.Reach || _isRequestReward)
            return;
        _isRequestReward = true;
        GameStateUtils.ActiveLoadingUntil(HTTP.AskData(URLs.IndentMissionBatchReward, null, data =>
        {
            // Cleared before the answer is looked at, so a failed claim can be tried again.
            _isRequestReward = false;
            if (data == null)
                return;
            // The next batch is taken in before the reward is shown, so the panel has it when the
            // display closes.
            TakeBatch(JsonUtils.GetJson(data, "list"));
            new RewardDisplayInfo(JsonUtils.GetJson(data, "rewards")).SetCompleteCallback(RefreshPanel).Display();
            Record?.RefreshNoticeStatus();
        }));
    }

    /// <summary>Diamonds bring the next orders at once.</summary>
    public void RefreshBatch()
    {
        // Just enough diamonds will do: a price of 20 passes with 20.
        if (Status != IndentMissionBatchStatus.Waiting || Global.UserData.Diamond.Value < Data.RefreshPrice)
            return;
        GameStateUtils.ActiveLoadingUntil(HTTP.AskData(URLs.IndentMissionBatchRefresh, null, data =>
        {
            if (data == null)
                return;
            new RewardDisplayInfo(JsonUtils.GetJson(data, "reward")).ModifyPropertyDirectly();
            // Takes only the times and the number of batches left. The orders in ListMission stay
            // as they are.
            Data.ParseTime(data);
            RefreshPanel();
        }));
    }
}
