/*
 * Shows the stages held by HolidayPackageMgr, one cell for each, and plays the step from one stage
 * to the next. A purchase doesn't change the cells directly: the manager takes the new count, then
 * raises HolidayPkgBuyTimesChange, and OnBuyTimesChange refreshes a count, unlocks the next cell
 * or closes the window. By then CurrentStage already holds the new value.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Three packages beside each other. The next one opens when the one before it is sold out.</summary>
public sealed class UIHolidayPackage : UIWin
{
    private const float UnlockAfter = 1;

    [Child("Panel/Content/Time/Text")] private Text _countDown = null!;
    [Child("Panel/Content/Stages")] private Node _stages = null!;
    private List<UIHolidayPkgItem> _items = [];

    private static HolidayPackageMgr Mgr => HolidayPackageMgr.Instance;
    private static HolidayPackageData Data => Mgr.HolidayPackData;

    protected override void OnAwake()
    {
        base.OnAwake();
        // The index in this list is used as the stage number, so the cells must come in stage
        // order and be no more than the stages.
        _items = _stages.GetAllInChildren<UIHolidayPkgItem>();
        this.Hear(EventNames.HolidayPkgBuyTimesChange, OnBuyTimesChange);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (Data.FinishAll || !Data.IsItemDetailBack())
        {
            CloseWithoutParam();
            return;
        }
        for (int i = 0; i < _items.Count; i++)
            _items[i].SetDataAndUI(Data.stageDataList[i]);
        this.CountDown(_countDown, static () => Mgr.LeftSeconds, write: StringUtils.SecondToHMS);
        // ProductData can't be null here: the check above lets the window open only if each stage
        // is sold out or has its product.
        foreach (var stage in Data.stageDataList.Where(static stage => !stage.Compeleted))
            UIHolidayPkgItem.ReportOf(stage).Tell(ReportActionType.Exposure, stage.ProductData!);
    }

    private void OnBuyTimesChange(object? arg)
    {
        if (arg is not HolidayPkgBuyTimesChangeParam { hadUpStage: true })
        {
            _items[Data.CurrentStage].RefreshTimes();
            return;
        }
        if (Data.FinishAll)
        {
            AudioPlayer.Play(AudioNames.HolidayPkgFinish);
            CloseWithoutParam();
            return;
        }
        GameStateUtils.DisableInputUntil(UpStage());
    }

    private IEnumerator UpStage()
    {
        // After the first package is sold out CurrentStage is 1, so cell 0 gets its tick and cell
        // 1 opens. The finished offer was handled before, which keeps the index in range.
        _items[Data.CurrentStage - 1].PlayBought();
        yield return Yielders.GetWaitForSeconds(UnlockAfter);
        AudioPlayer.Play(AudioNames.HolidayPkgUnlock);
        yield return _items[Data.CurrentStage].Unlock();
    }

    protected override void OnClose()
    {
        base.OnClose();
        Data.IsDataBack = false;
    }
}
