using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Leads from the spin to the three islands of a raid, and asks the server what lies under the chosen one.</summary>
public sealed partial class StealMgr : MonoSingleton<StealMgr>
{
    private StealView? _stealView;
    private StealData? _stealData;

    public void StartSteal(JToken? targetJson, int kingIndex, int multiple)
    {
        // One that was given up may have been played: its answer is not this one's.
        _playToken.Clear();
        _stealData = new StealData(JsonUtils.ToArray(targetJson), kingIndex, multiple);
        if (_stealData.TargetIslands.Count == 0)
        {
            Debug.LogError("[StealMgr] there is nobody to raid");
            WheelMgr.Instance.OnStealComplete();
            return;
        }
        // A raid left over from the last session has no spin that holds the main screen.
        WheelMgr.Instance.SetPlayButtonEnbale(false);
        GameStateUtils.DisableContentUntil(ShowStealView());
        PreloadIslandAsset();
    }

    public IEnumerator ShowStealView()
    {
        AudioPlayer.Play(AudioNames.StealThiefAppear);
        yield return UIManager.Instance.OpenWin(WinID.StealView, null, _stealData);
        _stealView = UIManager.Instance.GetWinInstance(WinID.StealView) as StealView;
        if (_stealView != null)
        {
            yield return EnterStealView(_stealView);
            yield break;
        }
        Debug.LogError("[StealMgr] the raid's window does not open");
        WheelMgr.Instance.OnStealComplete();
    }

    private IEnumerator UntilIslandsAreHere()
    {
        yield return _islandLoadCor;
    }

    private IEnumerator EnterStealView(StealView view)
    {
        UIManager.Instance.CloseAllWinNotBottom(WinID.StealView);
        yield return view.StartRoutine(view.ShowThiefAnimat());
        CoroutineProxy.Start(GameSceneController.Instance.SwitchWheelToSteal());
        yield return Yielders.GetWaitForSeconds(.2f);
        yield return view.StartRoutine(view.ShowTopAnimat());
        yield return UILoading.ShowLoading(this, UntilIslandsAreHere());
        if (!view.IsAlive())
            yield break;
        view.CreateIslands(_needDownloadDict);
        GuideMgr.Instance.InvokeEvent(GuideEvent.StealSelectShow);
    }
}
