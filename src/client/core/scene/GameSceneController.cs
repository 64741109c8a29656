using System.Collections;

namespace Snoutkin.Client;

/// <summary>Knows which view the main scene shows and leads from one to another.</summary>
public sealed partial class GameSceneController : MonoSingleton<GameSceneController>
{
    // One flag for each part that moves during a switch.
    private bool _backAnimatFinish;
    private bool _wheelAnimatFinish;
    private bool _playButtonAnimatFinish;
    private bool _islandAnimatFinish;

    /// <summary>Changes only when a switch has ended.</summary>
    public GameSceneType CurrentSceneType { get; set; } = GameSceneType.Wheel;
    public GameSceneType LastSceneType { get; set; } = GameSceneType.Wheel;

    private static GameBackGround? Back => GameBackGround.Instance;
    private static WheelView? Wheel => WheelMgr.Instance.WheelView;
    private static UIPlayButton? PlayButton => WheelMgr.Instance.UiPlayButton;
    private static IslandMgr Island => IslandMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        TouchInputWrapper.OnFingerSwipe += OnFingerSwipe;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TouchInputWrapper.OnFingerSwipe -= OnFingerSwipe;
        AudioPlayer.Instance.LeavePlace(this);
    }

    public void SetSceneStatus(bool isFinish) =>
        (_backAnimatFinish, _wheelAnimatFinish, _playButtonAnimatFinish, _islandAnimatFinish) = (isFinish, isFinish, isFinish, isFinish);

    /// <summary>True from the end of a view switch until the next one starts: the name says the opposite.</summary>
    public bool IsInTransitioning()
    {
        if (Debug.enabled)
            Debug.Log(StringUtils.Format(
                "[GameSceneController] _backAnimatFinish:{0},_wheelAnimatFinish:{1},_playButtonAnimatFinish:{2},_islandAnimatFinish: {3}",
                [_backAnimatFinish, _wheelAnimatFinish, _playButtonAnimatFinish, _islandAnimatFinish]));
        return _backAnimatFinish && _wheelAnimatFinish && _playButtonAnimatFinish && _islandAnimatFinish;
    }

    private void BackEnded() => _backAnimatFinish = true;
    private void WheelEnded() => _wheelAnimatFinish = true;
    private void PlayButtonEnded() => _playButtonAnimatFinish = true;
    private void IslandEnded() => _islandAnimatFinish = true;

    /// <summary>Starts one part's motion. A part that is not there has nothing to move.</summary>
    private void Move(IEnumerator? motion, Action ended)
    {
        if (motion != null)
            StartRoutine(motion);
        else
            ended();
    }

    /// <summary>Input comes back when all four parts have arrived.</summary>
    private Routine AllPartsEnded() => GameStateUtils.DisableInputUntil(IsInTransitioning);

    private void Record(GameSceneType next) => (LastSceneType, CurrentSceneType) = (CurrentSceneType, next);

    private static void PlaySwitchSound(string name) => AudioPlayer.Play(name, false);

    /// <summary>What belongs to the island view alone.</summary>
    private static void ShowIslandExtras(bool show)
    {
        if (show)
            AdBalloonView.ShowView();
        else
            AdBalloonView.HideView();
        Island.SetBuildMadnessEntranceStatus(show);
    }
}
