/*
 * Ties the mine's islands, money box and miner shop into one window and moves them in and out.
 * OnOpen puts all of it in place at once and then runs InitView, which sets up the islands first
 * and loads the gold data second. Swipes go from the island view straight to the shop view through
 * the callbacks joined in OnAwake. Leaving goes either by PlayExitAnimat, which slides all parts
 * away and closes the window, or by EnterMapView behind clouds.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The gold mine: the islands side by side, the miners on them, and the box that they fill.</summary>
public sealed class MinerView : UIWin
{
    private const string MinerType = "miner";
    private const float UpgradeHeight = 232, PictureLow = 40, PictureHigh = 48;

    [Child("Islands")] private MinerIslandView _islandView = null!;
    [Child("MoneyBox")] private MinerMoneyBoxView _moneyBoxView = null!;
    [Child("Upgrade")] private MinerUpgradeView _minerUpgradeView = null!;
    [Child("Back")] private Button _backBtn = null!;
    [Child("Switch")] private Button _switchBtn = null!;
    [Child("Switch/Image")] private Node _switchImage = null!;
    [Child("Clouds")] private Node _cloundTrans = null!;
    private Tween? _bob;

    private static float Height => Global.CanvasSize.Y;

    protected override void OnAwake()
    {
        base.OnAwake();
        _backBtn.OnClick += static () => CoroutineProxy.Start(GameSceneController.Instance.ExitMapOrMiner(true));
        // Runs on CoroutineProxy and not on this window, because EnterMapView closes the window
        // before it lifts the clouds.
        _switchBtn.OnClick += static () => ScreenTransitionCloud.ShowCloud(static () => CoroutineProxy.Start(EnterMapView()));
        _islandView.SetOnMoveCallback(_minerUpgradeView.OnIslandStartMove, _minerUpgradeView.OnCurIslandChanged);
        this.Hear(EventNames.AnswerLost, _ => StartRoutine(Renew()));
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        Node.SetAsFirstSibling();
        DevicePrefs.SetString(PrefsKeys.LastEnterMapOrMinerType, MinerType);
        PlayEnterAnimat(true);
        BobSwitchImage();
        StartRoutine(InitView());
    }

    /// <summary>A miner may have come without being heard of.</summary>
    private IEnumerator Renew()
    {
        // The views are refreshed only after the new numbers are in; before that they would redraw
        // the old ones.
        yield return MinerMgr.Instance.RequestMinerGoldData();
        _minerUpgradeView.Refresh();
        _islandView.RefreshView();
    }

    private void BobSwitchImage()
    {
        _bob?.Kill();
        float x = _switchImage.LocalPosition.X;
        // A reopened window may have stopped the picture halfway. Starting at 48, going to 40 and
        // back makes a loop of one second without a jump.
        _switchImage.LocalPosition = (x, PictureHigh);
        _bob = Tween.Sequence(
            _switchImage.LocalMoveTo((x, PictureLow), .5f, Ease.OutSine),
            _switchImage.LocalMoveTo((x, PictureHigh), .5f, Ease.OutSine)).Loop();
    }

    /// <summary>
    /// The order matters: the second step reads the current island id that the first one sets.
    /// </summary>
    public IEnumerator InitView()
    {
        yield return SetIslandView();
        yield return SetMinerGloadView();
    }

    public IEnumerator SetIslandView()
    {
        yield return _islandView.InitContent();
        // This comes before LoadMinerData in the same opening, so SetMinerGloadView refreshes the
        // islands again when the load is done.
        _islandView.SetMinerData(MinerMgr.Instance.GetMinerData());
        _islandView.SetCurrentIslandId(MinerMgr.Instance.GetCurIslandId());
    }

    public IEnumerator SetMinerGloadView()
    {
        yield return MinerMgr.Instance.LoadMinerData();
        var data = MinerMgr.Instance.GetMinerData();
        _moneyBoxView.SetMinerData(data);
        // Data goes before the id, because SetCurIslandId writes the shop's content at once and
        // would skip it without data.
        _minerUpgradeView.SetMinerData(data);
        _minerUpgradeView.SetCurIslandId(_islandView.CurrentIslandId);
        _islandView.RefreshView();
    }

    public void PlayEnterAnimat(bool immediately)
    {
        if (immediately)
            ShowAtOnce();
        else
            SlideIn();
    }

    /// <summary>
    /// These are the resting places that SlideIn also ends at, so a change here has to be made
    /// there too.
    /// </summary>
    private void ShowAtOnce()
    {
        MapMinerMoves.ShowAtOnce(_cloundTrans, _backBtn.Node);
        _islandView.Node.AnchoredPosition = _moneyBoxView.Node.AnchoredPosition = Vec2.Zero;
        _minerUpgradeView.Node.AnchoredPosition = (0, UpgradeHeight);
        _switchBtn.Node.Scale = 1;
    }

    private void SlideIn()
    {
        MapMinerMoves.SlideIn(_cloundTrans, _backBtn.Node);
        _islandView.Node.DropTo(0);
        _moneyBoxView.Node.DropTo(0);
        _minerUpgradeView.Node.DropTo(UpgradeHeight);
        // The button stays at size 0 for .45 s, then grows to full size in .3 s.
        _switchBtn.Node.Scale = 0;
        _switchBtn.Node.ScaleTo(1, .3f).After(.45f);
    }

    public void PlayExitAnimat()
    {
        MapMinerMoves.SlideOut(_cloundTrans, _backBtn.Node);
        _islandView.Node.MoveYTo(Height, MapMinerMoves.Seconds, Ease.InOutSine);
        // Box and shop travel 1.3 canvas heights in the time the islands take for one: on a canvas
        // of 1000 they go to 1300, the islands to 1000.
        _moneyBoxView.Node.MoveYTo(1.3f * Height, MapMinerMoves.Seconds, Ease.InOutSine);
        _minerUpgradeView.Node.MoveYTo(1.3f * Height, MapMinerMoves.Seconds, Ease.InOutSine);
        _switchBtn.Node.ScaleTo(0, .2f);
        // Closing at once would cut the moves off.
        Utils.DelayCall(CloseWithoutParam, MapMinerMoves.ExitSeconds);
    }

    /// <summary>Behind the clouds.</summary>
    public static IEnumerator EnterMapView()
    {
        // The mine stays open until the map is there. If no map comes, the mine is kept, and the
        // clouds are lifted in both cases.
        yield return UIManager.Instance.OpenWin(WinID.MapView);
        if (UIManager.Instance.GetWinInstance(WinID.MapView) is MapView map)
        {
            map.PlayEnterAnimat(true);
            UIManager.Instance.CloseWin(WinID.MinerView);
        }
        ScreenTransitionCloud.HideCloud();
    }
}
