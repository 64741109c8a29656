/*
 * Offers new tasks at the price found in the ClanTaskData it is opened with, beside the diamonds
 * owned, which follow DiamondChanged. A click either opens the quick store or asks ClanMgr for the
 * tasks and closes.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>New tasks for diamonds.</summary>
public sealed class ClanRefreshTaskDialog : UIWin
{
    private static readonly List<string> s_report = ["3", "14", "0"];

    [Child("Panel/Content/Own/Text")] private Text _ownText = null!;
    [Child("Panel/Content/Refresh")] private Button _refreshBtn = null!;
    [Child("Panel/Content/Refresh/Price/Cost")] private Text _refreshText = null!;

    private ClanTaskData? _data;

    private long Price => _data?.refreshData.diamond ?? 0;

    protected override void OnAwake()
    {
        _refreshBtn.OnClick += OnRefreshBtnClickHandler;
        base.OnAwake();
    }

    protected override void OnOpen(object? openParams)
    {
        _data = openParams as ClanTaskData;
        // The event tells of later changes, so the first amount is written by hand.
        ShowOwn(null);
        AddListener(EventNames.DiamondChanged, ShowOwn);
        _refreshText.Content = Price.ToString(CultureInfo.InvariantCulture);
        base.OnOpen(openParams);
    }

    private void ShowOwn(object? _) => _ownText.Content = Global.UserData.Diamond.ValueText;

    private void OnRefreshBtnClickHandler()
    {
        // Owning exactly the price is enough: with a price of 50, 50 goes on, while 49 leads to
        // the store and leaves this window open.
        if (Global.UserData.Diamond.Value < Price)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, Price, s_report);
            return;
        }
        ClanMgr.Instance.DoRefreshTask(null);
        CloseWithoutParam();
    }
}
