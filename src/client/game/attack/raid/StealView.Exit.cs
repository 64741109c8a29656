/*
 * Takes the player from a finished raid back to the wheel. PlayExitStealView, which ShowWinner
 * hands to ShowResult, passes the island animation to Leave, and BackToWheel does the lasting work
 * of ending the battle state, switching the scene and telling the listeners. Both halves read
 * _stealResultData and accept null, which counts as no king found.
 */
using System.Collections;

namespace Snoutkin.Client;

// The way back to the wheel.
public sealed partial class StealView
{
    private void PlayExitStealView(object? _) => Leave(PlayExitIslandAnimat);

    private void PlayExitIslandAnimat()
    {
        bool isKing = _stealResultData?.IsFindCashKing == true;
        for (int i = 0; i < _islandNodeList.Count; i++)
        {
            var slot = _islandNodeList[i];
            // Without the king the islands return to the places AddSlot stored, undoing the slide
            // that ShowSelectedIsland gave them. With the king the chosen one shrinks back where
            // it stands and the others are switched off.
            if (!isKing)
            {
                slot.ScaleTo(1, .4f, Ease.OutSine);
                slot.LocalMoveTo(_islandPositionList[i], .4f, Ease.OutSine);
            }
            else if (i == _stealResultData!.StealIndex)
            {
                slot.ScaleTo(1, 1.2f, Ease.OutSine);
            }
            else
            {
                slot.SetActive(false);
            }
        }
        var group = _islandsCanvasGroup.Node;
        group.ScaleTo(.2f, .6f, Ease.OutSine);
        group.LocalMoveTo((0, Global.CanvasSize.Y * .1f), .6f, Ease.OutSine);
        _islandsCanvasGroup.FadeTo(0, .6f, Ease.OutSine);
        _night.FadeTo(0, .6f, Ease.OutSine);
        _light.FadeTo(0, .4f);
    }

    protected override IEnumerator BackToWheel(Action callback)
    {
        BattleScreen.Leave(GameStateChannel.Steal);
        // They are back already, unless the window was closed before the player could choose.
        UIMainMgr.Instance.StartRoutine(UIMainMgr.Instance.MoveBackView());
        yield return GameSceneController.Instance.SwitchStealToWheel();
        // Sent after the scene switch has finished, so listeners hear of the raid once the wheel
        // scene is back.
        EventCenter.Invoke(EventNames.WheelEventStealComplete, _stealResultData);
        EventCenter.Invoke(_stealResultData?.IsWheelCkChanged == true ? EventNames.ChangeWheelCashking : EventNames.RefreshWheelCashkingMoney);
        UIMainMgr.Instance.SetOverPopup(false);
        callback();
        WheelMgr.Instance.OnStealComplete();
        // PlayPayOff resumes the counter too, but a raid without a result never gets there.
        Global.UserData.Money.ResumeValue();
    }
}
