/*
 * Slides in a small window with one player's friend request and closes it after ten seconds
 * without an answer. OnOpen can run again while the window is up; the newer player then takes the
 * older one's place and the time starts anew. Both buttons go through Answer, which hands the
 * request to AddFriendMgr and closes at once.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Somebody asks to be a friend while the player is playing.</summary>
public sealed class AddFriendRequestPopup : UIWin
{
    private const float StaySeconds = 10, FlySeconds = .35f, RestHeight = 320;

    [Child("Container")] private Node _container = null!;
    [Child("Container/Accept")] private Button _agreeBtn = null!;
    [Child("Container/Accept/Text")] private Text _agreeText = null!;
    [Child("Container/Ignore")] private Button _ignoreBtn = null!;
    [Child("Container/Name")] private Text _nameText = null!;
    [Child("Container/Desc")] private Text _descText = null!;
    [Child("Container/Sex")] private Image _sexIcon = null!;
    [Child("Container/PlayerInfo")] private PlayerInfoNode _playerInfo = null!;

    private PlayerBaseData? _friendData;
    private Routine? _stay;

    protected override void OnAwake()
    {
        base.OnAwake();
        _agreeText.Content = Language.GetText("Common.ButtonText.Accept");
        _agreeBtn.OnClick += () => Answer(AddFriendMgr.Instance.AcceptFriendApply);
        _ignoreBtn.OnClick += () => Answer(AddFriendMgr.Instance.IgnoreFriendApply);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _friendData = openParams as PlayerBaseData;
        // Opened without a player there is nothing to answer, so it closes before the timer
        // starts.
        if (_friendData == null)
        {
            CloseWithoutParam();
            return;
        }
        // Puts the window back at its start before each flight: on a canvas 1280 high it goes from
        // 640 down to 320.
        _container.LocalPosition = (0, Stage.CanvasHeight / 2f);
        _container.MoveYTo(RestHeight, FlySeconds, Ease.InOutBack);
        _playerInfo.SetPlayerData(_friendData, hideIconWhenNotVip: true, nameMaxLen: 8);
        FriendsNoticePanel.ShowSex(_sexIcon, _friendData);
        _nameText.Content = Utils.ShortenNick(_friendData.Name, 6);
        _descText.Content = Language.GetText("Friend.AddFriend.TipsAddApply");
        // Somebody else may have asked a moment ago.
        StopRoutine(_stay);
        _stay = StartRoutine(CloseLater());
    }

    /// <summary>
    /// Running out of time sends nothing, so the request is neither accepted nor ignored.
    /// </summary>
    private IEnumerator CloseLater()
    {
        yield return Yielders.GetWaitForSeconds(StaySeconds);
        CloseWithoutParam();
    }

    private void Answer(Func<int, Action<bool>?, IEnumerator> request)
    {
        // Started on CoroutineProxy because this window closes right away and would not be there
        // to run it. Nobody here waits for the result, hence the null callback.
        if (_friendData != null)
            CoroutineProxy.Start(request(_friendData.Uid, null));
        CloseWithoutParam();
    }
}
