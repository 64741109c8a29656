/*
 * Loads the boxes on offer from config tables, buys them from the server and shows what came out.
 * GetGuardBoxProductList builds the list that GetExtraSendNum reads later, so the extra count is 0
 * until that routine has reached its end. BuyGuardBox raises isGetCardRewardDelay before it asks;
 * an answer with boxes keeps it raised and goes to ShowGuardCardBoxAnimation, which lowers it once
 * the display is complete. Results of the routines come through callbacks.
 */
using System.Collections;

namespace Snoutkin.Client;

// Card boxes: what is on offer, buying, and showing what was in them.
public sealed partial class GuardCardMgr
{
    /// <summary>
    /// Replaced as a whole, never filled in place, so GetExtraSendNum sees either the last complete
    /// list or an empty one.
    /// </summary>
    private List<GuardBoxProductItemData> _guardBoxProductList = [];

    private static bool IsCardsBoomOn => ActivityCenterMgr.Instance.GetActivityData(ActivityName.CardsBoom) is { LeftSecond: >= 1 };

    /// <summary>A new list each time: whoever still shows the old one keeps it.</summary>
    public IEnumerator GetGuardBoxProductList(Action<List<GuardBoxProductItemData>>? callback)
    {
        List<GuardBoxProductItemData> offers = [];
        var tables = ConfigCenterMgr.Instance;
        yield return tables.RequestConfig<SnoutkinGuardCardExchangeConfigAry>(ConfigKeys.SnoutkinGuardCardExchangeConfig,
            table => offers.AddRange(table.Ary.Select(static row => new GuardBoxProductItemData(row))));
        // Both tables list the boxes in the same order.
        yield return tables.RequestConfig<SnoutkinGuardCardBoxConfigAry>(ConfigKeys.SnoutkinGuardCardBoxConfig, table =>
        {
            // Pairs by position and stops at the shorter table; an offer without a partner keeps
            // CardNum 0.
            foreach (var (offer, row) in offers.Zip(table.Ary))
                offer.ParseBoxConfig(row);
        });
        long factor = 1;
        yield return tables.RequestConfig<SnoutkinCoefficientConfigAry>(ConfigKeys.SnoutkinCoefficientConfig, table =>
            factor = table.Ary.FirstOrDefault(static row => row.OrbelleID == Global.UserData.IslandData.IslandId)?.BoxCoe ?? 1);
        // The coefficient counts in ten-thousandths: 15000 on a Money of 200 makes 300. This also
        // sets the price for one box.
        offers.ForEach(offer => offer.UpdateBoxCoefficient(factor));
        if (IsCardsBoomOn)
        {
            yield return tables.RequestConfig<SnoutkinCardsBoomConfigAry>(ConfigKeys.SnoutkinCardsBoomConfig, table =>
            {
                // A row may name several parts, which are added up: 2 and 1 give a bonus of 3.
                foreach (var row in table.Ary)
                    foreach (var offer in offers.FindAll(offer => (long)offer.Type == row.BoxId))
                        offer.BonusCardNum = row.RandBoxList.Sum(static part => part.RandBoxNum);
            });
            // Joins after the prices are set, so it keeps the price 0 of its constructor and the
            // kind Unknown.
            offers.Add(new GuardBoxProductItemData());
        }
        _guardBoxProductList = offers;
        callback?.Invoke(offers);
    }

    /// <summary>Cards that the event adds to a box.</summary>
    public int GetExtraSendNum(int boxId) =>
        IsCardsBoomOn ? (int)(_guardBoxProductList.Find(offer => (int)offer.Type == boxId)?.BonusCardNum ?? 0) : 0;

    public IEnumerator GetGuardCardBoxExchangeNum(int boxId, Action<int> callback)
    {
        // Stays 0 when no row has this box; otherwise the parts of all its rows are added up.
        int num = 0;
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinGuardCardBoxConfigAry>(ConfigKeys.SnoutkinGuardCardBoxConfig, table =>
            num = (int)table.Ary.Where(row => row.BoxId == boxId).SelectMany(static row => row.RandBoxList).Sum(static part => part.RandBoxNum));
        callback(num);
    }

    public IEnumerator GetSeasonBoxOpenNum(int boxId, Action<int> callback)
    {
        // Here the last row of the box decides and nothing is added up; without a row it is 0.
        int num = 0;
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinSeasonBoxConfigAry>(ConfigKeys.SnoutkinSeasonBoxConfig, table =>
            num = (int)(table.Ary.LastOrDefault(row => row.BoxID == boxId)?.CardNum ?? 0));
        callback(num);
    }

    public IEnumerator BuyGuardBox(int boxId, int num, Action<bool, GuardCardOpenBoxRsp?>? callback)
    {
        // Must be up before the request, as the cards may not be announced ahead of the boxes.
        isGetCardRewardDelay = true;
        int lost = Recount.LostAnswers;
        long coins = Global.UserData.Money.realValue;
        yield return GameSocket.Ask<GuardCardOpenBoxRsp>(CMD.GameGuardCardOpenBoxReq, new GuardCardOpenBoxReq { BoxId = boxId, Num = num }, reply =>
        {
            // Without an answer, or with an empty one, no display follows that could lower the
            // flag, so it is lowered here.
            isGetCardRewardDelay = reply is { AddList.Count: > 0 };
            callback?.Invoke(reply != null, reply);
            if (reply is { AddList.Count: > 0 })
                ShowGuardCardBoxAnimation(reply);
        }, refused: static _ => TopTip.Show(Language.GetText("Purchasing.PurchaseFailed")));
        // A changed count means that an answer was lost meanwhile; the coins from before the
        // purchase go along for comparison.
        if (Recount.LostAnswers != lost)
            yield return PurchaseMgr.FindOut(diamonds: 0, coins, callback: null);
    }

    /// <summary>Counters stand still until the boxes have been seen; what the player really has is known at once.</summary>
    public void ShowGuardCardBoxAnimation(GuardCardOpenBoxRsp reply)
    {
        if (reply.Gold != null)
            Global.UserData.Money.realValue = reply.Gold.Total;
        var boxes = new RewardData();
        foreach (var opened in reply.AddList)
        {
            // Num is the number of boxes opened together, not of the cards inside: three boxes
            // give 3 on each. The window reads it for its "×3", and SubKey tells it which box to
            // draw.
            var box = new RewardItemData(PropertyNames.GuardCardBox, reply.AddList.Count, reply.AddList.Count, (int)opened.BoxId);
            box.InnerRewardList.AddRange(opened.AddCardList.Select(static card =>
                new RewardItemData(PropertyNames.GuardCard, card.Num, card.Num, (int)card.CardID, card.IsNew)));
            boxes.AddRewardItem(box);
        }
        new RewardDisplayInfo(boxes).SetCompleteCallback(() =>
        {
            isGetCardRewardDelay = false;
            if (reply.Gold != null)
                Global.UserData.Money.ResumeValue();
            // A friend's card may have come meanwhile.
            Recount.Amounts();
            // Whoever waited for the boxes looks for full sets now.
            EventCenter.Invoke(EventNames.ReceiveGuardCardEvent);
        }).Display();
    }
}
