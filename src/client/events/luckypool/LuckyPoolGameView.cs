using System.Collections;

namespace Snoutkin.Client;

/// <summary>A pool: seven balloons on a wheel, and darts to burst them with.</summary>
public sealed partial class LuckyPoolGameView : UIWin
{
    private const float TipsHeight = 100;

    [Child("Help")] private Button _helpButton = null!;
    [Child("Wheel")] private Node _wheelNode = null!;
    [Child("Info")] private Node _wheelInfoNode = null!;
    [Child("Title/Own")] private Node _mySelfTitleNode = null!;
    [Child("Title/Other")] private Node _otherTitleNode = null!;
    [Child("Title/Other/Name")] private Text _otherNameText = null!;
    [Child("Title/Other/Avatar")] private PlayerAvatar _otherAvatar = null!;
    [Child("Info/Price")] private Text _needDartText = null!;
    [Child("Info/Darts/Text")] private Text _dartNumText = null!;
    [Child("Tips")] private Node _rewardTips = null!;
    [Child("Tips/Name")] private Text _rewardTipsUserName = null!;
    [Child("Tips/Item")] private RewardPreviewItem _rewardTipsItem = null!;
    private List<LuckyPoolGameViewBallItem> _ballItems = [];
    private LuckyPoolData _data = null!;
    private LuckyPoolListItemData? playerData;

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpButton.OnClick += LuckyPoolPopup.ShowHelp;
        _ballItems = [.. _wheelNode.GetAllInChildren<LuckyPoolGameViewBallItem>().OrderBy(static ball => ball.BallonId)];
        HideRewardTips();
        this.Hear(EventNames.DartChanged, OnDartChanged);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _bigRewardEffectNode.SetActive(false);
        HideRewardTips();
        playerData = openParams as LuckyPoolListItemData;
        _data = LuckyPoolMgr.Instance.Data;
        InitUI();
        ShowPopupAnim();
    }

    protected internal override void OnRenew() => LuckyPoolMgr.Instance.StartRoutine(LuckyPoolMgr.Instance.RequestPoolDetailData(playerData, _ =>
    {
        // What the player has thrown meanwhile is still flying.
        if (this.IsAlive() && !IsBusy)
            InitUI();
    }));

    protected override void OnClose()
    {
        base.OnClose();
        GiveTheRest();
        CoroutineProxy.Start(ReturnToList());
    }

    /// <summary>The list must not cover the great prize.</summary>
    private static IEnumerator ReturnToList()
    {
        yield return Wait.While(static () => RewardMgr.Instance.IsPlayingReward || RewardMgr.Instance.IsDisplayingReward);
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.LuckPool) is { IsActive: true })
            yield return UIManager.Instance.OpenWin(WinID.LuckyPoolPopup);
    }

    private void InitUI()
    {
        bool isOwn = _data.Role == (int)LuckyPoolRoleType.Myself;
        _mySelfTitleNode.SetActive(isOwn);
        _otherTitleNode.SetActive(!isOwn);
        if (!isOwn && playerData != null)
        {
            _otherAvatar.SetPlayerData(playerData);
            _otherNameText.Content = playerData.Name;
        }
        for (int i = 0; i < _ballItems.Count; i++)
        {
            _ballItems[i].InitView(_data.Boxs.ElementAtOrDefault(i));
            _ballItems[i].SetCallback(OnBallTouchDown, _ => HideRewardTips());
        }
        Utils.DestroyAllChildGo(_rewardTrans);
        RefreshUI();
    }

    private void RefreshUI()
    {
        _dartNumText.Content = StringUtils.Format("×{0}", _data.DartsCount);
        _needDartText.Content = StringUtils.FormatLanguage("LuckyPool.WheelTips", _data.NeedDart);
    }

    private void OnDartChanged(object? arg)
    {
        _data.DartsCount = Global.UserData.Dart.ValueInt;
        RefreshUI();
    }

    private void OnBallTouchDown(int balloonId)
    {
        if (_data.Boxs.ElementAtOrDefault(balloonId - 1) is not { } box || _isWinning)
            return;
        if (box.Uid > 0 && _ballItems[balloonId - 1].IsOpenned)
            ShowRewardTips(balloonId);
        else if (_data.DartsCount >= _data.NeedDart)
            DoShootBalloon(balloonId);
        else
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Dart, _data.NeedDart - _data.DartsCount, ["3", "6", "0"]);
    }

    private void ShowRewardTips(int balloonId)
    {
        var box = _data.Boxs[balloonId - 1];
        _rewardTips.SetActive(true);
        _rewardTips.LocalPosition = _rewardTips.Parent!.WorldToLocal(_ballItems[balloonId - 1].Node.Position) + (0, TipsHeight);
        _rewardTipsUserName.Content = box.Name;
        _rewardTipsItem.SetItem(box.Reward);
    }

    private void HideRewardTips() => _rewardTips.SetActive(false);

    private readonly HashSet<int> _aimedAt = [];

    private void DoShootBalloon(int balloonId)
    {
        // One dart for each balloon, however often it is tapped.
        if (!_aimedAt.Add(balloonId))
            return;
        var balloon = _ballItems[balloonId - 1];
        balloon.BalloonShake();
        LuckyPoolMgr.Instance.StartRoutine(LuckyPoolMgr.Instance.RequestShootBalloon(balloonId, _data, (code, result) =>
        {
            // A balloon that bursts stays out of reach: its dart is still flying.
            if (result == null)
                _aimedAt.Remove(balloonId);
            if (this.IsAlive() && IsOpened)
                OnShot(balloon, code, result);
            else if (result != null)
                GiveUnseen(result);
        }));
    }

    private void OnShot(LuckyPoolGameViewBallItem balloon, int code, LuckyPoolShootBalloonResult? result)
    {
        if (result != null)
        {
            _pending.Add(result);
            balloon.UpdateData(_data.Boxs.ElementAtOrDefault(balloon.BallonId - 1));
            StartRoutine(PlayDartAnimation(balloon, result));
            return;
        }
        balloon.StopShake();
        switch (code)
        {
            case (int)LuckyPoolErrorCode.ShotToFast:
                break;
            case (int)LuckyPoolErrorCode.ShotByOtherSuper:
                UICommonDialogSnout.Show(new UICommonDialogSnoutParam(Language.GetText("LuckyPool.OverTips")), _ => CloseIfOpen());
                break;
            case (int)LuckyPoolErrorCode.ShotByOtherNormal:
                balloon.UpdateData(_data.Boxs.ElementAtOrDefault(balloon.BallonId - 1));
                PlayBalloonBurstAnimation(balloon);
                TopTip.Show(Language.GetText("LuckyPool.ShootFail"));
                break;
            case HTTP.UnknowErrorCode:
                NetworkUtils.BadNetwork();
                break;
            default:
                ErrorCodeHelper.ProcessErrorCodeGenerally(code, URLs.LuckyPoolBeatBox);
                break;
        }
    }

    protected internal override bool IsBusy => _isWinning || _pending.Count > 0;

    /// <summary>What flies reaches the player also when he goes.</summary>
    public override void HandlerForBackButton() => CloseWithoutParam();

    private void CloseIfOpen()
    {
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }
}
