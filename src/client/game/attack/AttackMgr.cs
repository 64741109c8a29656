using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Leads from the spin to another player's island, and asks the server how the shot ends.</summary>
public sealed partial class AttackMgr : MonoSingleton<AttackMgr>
{
    private AttackData? _attackData;
    private UIAttackView? _uiAttackView;

    /// <summary>A row of the target list was tapped a moment ago: the others wait.</summary>
    public bool isChangeTargeting;

    public void StartAttack(JToken? targetJson, int multiple)
    {
        if (JsonUtils.GetJson(targetJson, "orbelle") == null)
        {
            Debug.LogError("[AttackMgr] there is nobody to attack");
            WheelMgr.Instance.OnAttackComplete();
            return;
        }
        AudioPlayer.Play(AudioNames.WheelAttackPrepare);
        // An attack left over from the last session has no spin that holds the main screen.
        WheelMgr.Instance.SetPlayButtonEnbale(false);
        _attackData = new AttackData(targetJson!);
        GameStateUtils.DisableContentUntil(ShowAttackView());
    }

    public IEnumerator ShowAttackView()
    {
        yield return Yielders.GetWaitForSeconds(.5f);
        yield return UIManager.Instance.OpenWin(WinID.UIAttackView, null, _attackData);
        _uiAttackView = UIManager.Instance.GetWinInstance(WinID.UIAttackView) as UIAttackView;
        if (_uiAttackView != null)
        {
            yield return EnterAttackView(_uiAttackView);
            yield break;
        }
        Debug.LogError("[AttackMgr] the attack's window does not open");
        WheelMgr.Instance.OnAttackComplete();
    }

    private IEnumerator EnterAttackView(UIAttackView view)
    {
        UIManager.Instance.CloseAllWinNotBottom(WinID.UIAttackView);
        CoroutineProxy.Start(GameSceneController.Instance.SwitchWheelToAttack());
        yield return view.StartRoutine(view.PlayEnterAnimat());
    }
}
