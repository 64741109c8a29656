/*
 * Starts the skin download when the record's values are set, and asks the manager for the player's
 * progress after initialising. The notice shows until a click on the entrance stores this run's
 * id, and returns with a run that has another id.
 */
namespace Snoutkin.Client;

/// <summary>The wheel-score event in the activity centre.</summary>
public sealed class NewWheelEventEntranceData : ActivityData
{
    internal const string RedDot = "NewWheelEventRedDot";

    protected override void SetOwnValues()
    {
        IsStopDetail = true;
        CoroutineProxy.Start(SkinUIMgr.Instance.DownloadSkinUIImage(SkinName));
    }

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(NewWheelEventMgr.Instance.GetWheelScoreInfo(null));
    }

    public override bool IsShowNotice() => UserPrefs.GetString(RedDot) is var seen && (seen.Length == 0 || seen != UniqueID);

    public override void OnActCenterEntranceClick()
    {
        base.OnActCenterEntranceClick();
        UserPrefs.SetString(RedDot, UniqueID);
    }

    public override bool IsHideCenterPanelBottomDesc() => WheelEventPassStageMgr.Instance.IsShowItem;
}
