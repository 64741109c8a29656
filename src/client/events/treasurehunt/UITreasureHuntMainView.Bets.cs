/*
 * Lets the player choose the stake of a spin from the list that the hunt's manager gives, and
 * remembers the choice in UserPrefs. InitBet loads the list and finds the index, the two buttons
 * move that index through ChangeBet, and RefreshView shows the price and tells the listeners.
 * InitBet must run before RefreshView, since _betIndex starts at -1, outside the list.
 */
using System.Globalization;

namespace Snoutkin.Client;

// What a spin may cost. Later stages allow higher bets.
public sealed partial class UITreasureHuntMainView
{
    [Child("Bet/Minus")] private Button _subBtn = null!;
    [Child("Bet/Plus")] private Button _addBtn = null!;
    [Child("Bet/Text")] private Text _betText = null!;
    [Child("Play/Cost")] private Node _iconContainer = null!;
    [Child("Play/Cost/Text")] private Text _spinCostText = null!;
    [Child("Play/Free")] private Node _freeText = null!;
    [Child("BetTip")] private Group _betChangeTips = null!;
    [Child("BetTip/Text")] private Text _betUnlockText = null!;

    private List<long> _betList = [1];
    private int _betIndex = -1;
    /// <summary>
    /// _betMaxNum is the highest bet already announced to the player; the highest one allowed is
    /// the last entry of _betList.
    /// </summary>
    private long _betNum, _betMaxNum = 1;
    private bool _isUnlockBetAnim;

    private void BindBets()
    {
        _subBtn.OnClick += () => ChangeBet(-1);
        _addBtn.OnClick += () => ChangeBet(1);
        _betChangeTips.Node.SetActive(false);
    }

    private void InitBet()
    {
        _betList = TreasureHuntMgr.Instance.GetCurBetList();
        _betMaxNum = UserPrefs.GetInt(PrefsKeys.TreasureHuntMaxBet, 1);
        if (_betList[^1] == 1)
            SetMaxBet(1);
        // A saved bet that is not in the list gives -1, which Max turns into the first entry: with
        // [1, 2, 5] a saved 2 gives index 1, a saved 3 gives index 0.
        _betIndex = Math.Max(0, _betList.IndexOf(UserPrefs.GetInt(PrefsKeys.TreasureHuntBet, 0)));
        SetBet();
        if (_betMaxNum < _betList[^1])
            ShowUnlockBetTipAni();
        Debug.Log($"{logTag} _betNum: {_betNum} _betIndex:{_betIndex} _betList: {string.Join("|", _betList)}");
    }

    private void SetMaxBet(long bet)
    {
        _betMaxNum = bet;
        UserPrefs.SetInt(PrefsKeys.TreasureHuntMaxBet, (int)bet);
    }

    private void SetBet()
    {
        _betNum = _betList[_betIndex];
        UserPrefs.SetInt(PrefsKeys.TreasureHuntBet, (int)_betNum);
    }

    private void RefreshView()
    {
        SetBet();
        _spinCostText.Content = StringUtils.FormatBigNumber(_data.SpinGold * _betNum, 1);
        _betText.Content = string.Create(CultureInfo.InvariantCulture, $"{_betNum}/{_betList[^1]}");
        Utils.SetWithAnimationButtonLocked(_subBtn, _betIndex == 0);
        Utils.SetWithAnimationButtonLocked(_addBtn, _betIndex == _betList.Count - 1);
        EventCenter.Invoke(EventNames.TreasureHuntBetChangeEvent, _betNum);
    }

    private void ChangeBet(int by)
    {
        if (_run.IsRunning)
            return;
        _betIndex = Math.Clamp(_betIndex + by, 0, _betList.Count - 1);
        RefreshView();
    }

    private void InitCostMoneyView()
    {
        _iconContainer.SetActive(!_data.NewGuide);
        _freeText.SetActive(_data.NewGuide);
    }

    private void ShowUnlockBetTipAni()
    {
        if (_isUnlockBetAnim)
            return;
        // GetStageReward waits until this flag falls, so OnGone clears it before it looks whether
        // the node is still alive.
        _isUnlockBetAnim = true;
        long bet = _betList[^1];
        _betUnlockText.Content = StringUtils.FormatLanguage("TreasureHunt.UnlockNewBet", bet);
        var tip = _betChangeTips.Node;
        tip.SetActive(true);
        (tip.Scale, _betChangeTips.Alpha) = (.2f, 1);
        AudioPlayer.Play(AudioNames.Bet_ChangeMultiple);
        // The last step stores the bet as announced, some 1.2 seconds after the start, and from
        // then on InitBet no longer shows the tip for it.
        Tween.Sequence(tip.ScaleTo(1, .2f, Ease.OutBack), Tween.Wait(.8f), _betChangeTips.FadeTo(0, .2f), Tween.Call(() => SetMaxBet(bet))).OnGone(() =>
        {
            _isUnlockBetAnim = false;
            if (tip.IsAlive())
                tip.SetActive(false);
        });
    }
}
