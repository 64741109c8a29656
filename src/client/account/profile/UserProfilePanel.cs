/*
 * Opens the player's own card, switches edit mode and saves what was chosen. OnWinEnable takes a
 * snapshot into _before and _now, events change _now while the window is open, and on closing or
 * quitting only the difference goes to the server. Save sends name, avatar and flag together and
 * the frame on its own. It changes UserData only after the server agrees; on a failure the screens
 * are told the old values again.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player's own card. What is chosen in edit mode is shown everywhere at once and saved when the window closes, or the whole game.</summary>
public sealed class UserProfilePanel : UIWin
{
    private const int Unset = -1;

    /// <summary>What a player can choose; not set is what stays as it is.</summary>
    private sealed record Choice(string Name = "", int Avatar = Unset, int Flag = Unset, int Frame = Unset)
    {
        public static Choice Of(UserData user) => new(user.Name, user.HeadDefaultId, user.FlagId, user.PicFrameId);

        /// <summary>
        /// Keeps what differs from same: with flag 5 before, 7 now and all else equal, the result
        /// is an empty name, flag 7 and -1 for avatar and frame. An empty name counts as no change,
        /// so clearing it sends nothing.
        /// </summary>
        public Choice Without(Choice same) => new(Name == same.Name ? "" : Name, Changed(Avatar, same.Avatar), Changed(Flag, same.Flag), Changed(Frame, same.Frame));

        private static int Changed(int value, int old) => value == old ? Unset : value;
    }

    [Child("Panel/Content/Edit")] private Button _editBtn = null!;
    [Child("Panel/Content/Edit/Text")] private Text _editText = null!;
    [Child("Panel/Content/NewFrame")] private Node _redDot = null!;
    [Child("Panel/Content/EditInfoView")] private EditInfoView _editInfoView = null!;
    [Child("Panel/Content/UserInfoPanel")] private UserInfoPanel _userInfoPanel = null!;
    [Child("Panel/Content/CopyId")] private Button _copyBtn = null!;
    [Child("Panel/Content/CopyId/Text")] private Text _idText = null!;
    [Child("Panel/Content/Statistics")] private Button _statisticsBtn = null!;

    private UserData? _user;
    private bool isEdit;
    private Choice _before = new(), _now = new();

    protected override void OnAwake()
    {
        _editBtn.OnClick += () => SetEdit(!isEdit);
        _copyBtn.OnClick += static () => Utils.CopyStrToClipboard($"{Global.UserData.Uid}");
        _statisticsBtn.OnClick += static () => UIManager.Open(WinID.StatisticsPanel);
        _editInfoView.Node.SetActive(false);
        this.Hear(EventNames.SelectedItemEvent, OnItemSelected);
        this.Hear(EventNames.UserNameChangeEvent, OnNameChanged);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _userInfoPanel.SetData(Global.UserData);
        _idText.Content = StringUtils.Format("{0}: {1}", Language.GetText("UserProfile.Panel.CopyId"), Global.UserData.Uid);
        SetEdit(false);
        _redDot.SetActive(UserInfoMgr.Instance.GetRedDot());
    }

    protected override void OnWinEnable()
    {
        _user = Global.UserData;
        // Both start equal, so a window closed without a new choice sends nothing.
        _before = _now = Choice.Of(_user);
        Stage.Quitting += SaveAtTheEnd;
    }

    protected override void OnWinDisable()
    {
        // Taken off before saving, so that quitting later does not save the same choices a second
        // time.
        Stage.Quitting -= SaveAtTheEnd;
        // A logout closes the window too, and then there is nobody left to save for.
        if (_user == Global.UserData)
            StartSaving(_user);
    }

    /// <summary>
    /// The difference is worked out before the routine starts, so reopening the window, which
    /// resets both choices, cannot alter what is being sent.
    /// </summary>
    private Routine StartSaving(UserData user) => CoroutineProxy.Start(Save(user, _now.Without(_before)));
    private void SaveAtTheEnd() => Stage.StayFor(StartSaving(Global.UserData));

    private void SetEdit(bool edit)
    {
        isEdit = edit;
        _editInfoView.Node.SetActive(edit);
        _editText.Content = Language.GetText(edit ? "UserProfile.EditPanel.Done" : "UserProfile.Panel.EditBtn");
        if (edit)
            _redDot.SetActive(false);
        else
            Utils.SetGreyStatusRecursively(_editBtn.Node, colorful: true);
    }

    private void OnNameChanged(object? name) => _now = _now with { Name = name as string ?? "" };

    private void OnItemSelected(object? args)
    {
        if (args is not SelectedItemData item)
            return;
        switch (item.ItemType)
        {
            case WidgetItemType.PicFrame:
                // A frame that is already worn also moves _before: with 2 worn at opening and 5
                // put on since, both hold 5, and closing does not request it again.
                _now = _now with { Frame = item.ItemIdx };
                // The view's own button may have put it on just now.
                if (item.ItemIdx == Global.UserData.PicFrameId)
                    _before = _before with { Frame = item.ItemIdx };
                _userInfoPanel.UpdatePicFrame(item.ItemIdx);
                // The card previews any frame, even a locked one; PicFrameChangeEvent goes out
                // only for frames that the player owns.
                if (UserInfoMgr.Instance.IsOwnPicFrame(item.ItemIdx))
                    EventCenter.Invoke(EventNames.PicFrameChangeEvent, item.ItemIdx);
                break;
            case WidgetItemType.Flag:
                // Item 0 stands for flag 1.
                _now = _now with { Flag = item.ItemIdx + 1 };
                _userInfoPanel.UpdateFlag(_now.Flag);
                EventCenter.Invoke(EventNames.PlayerFlagChaned);
                break;
            case WidgetItemType.Avatar:
                _now = _now with { Avatar = item.ItemIdx };
                _userInfoPanel.UpdateAvatar(item.ItemIdx);
                EventCenter.Invoke(EventNames.AvatarChangeEvent, item.ItemIdx);
                break;
        }
    }

    /// <summary>Sends only what was changed: the answer to an earlier change may still be on its way.</summary>
    private static IEnumerator Save(UserData user, Choice changed)
    {
        // Records compare by value, so this asks whether name, avatar or flag was changed,
        // whatever the frame is.
        if (changed with { Frame = Unset } != new Choice())
            yield return SaveInfo(user, changed);
        if (changed.Frame == Unset)
            yield break;
        // Stays false for a frame that the player does not own, which is not requested at all; the
        // card may have previewed it, so the worn one must be announced again.
        bool isDone = false;
        if (UserInfoMgr.Instance.IsOwnPicFrame(changed.Frame))
            yield return UserInfoMgr.RequestChangePicFrame(changed.Frame, success => isDone = success);
        // Setting it tells all screens; after a refusal they go back to the frame that is worn.
        user.PicFrameId = isDone ? changed.Frame : user.PicFrameId;
    }

    private static IEnumerator SaveInfo(UserData user, Choice changed)
    {
        JToken? answer = null;
        yield return UserInfoMgr.RequestUserInfoUpdate(changed.Name, changed.Avatar, changed.Flag, reply => answer = reply);
        if (JsonUtils.GetRequestRet(answer) == 0)
        {
            // An unset field keeps its old value: if only the flag was sent, Name is empty and
            // Avatar is -1, and both are left as they are.
            user.Name = changed.Name.Length > 0 ? changed.Name : user.Name;
            user.HeadDefaultId = changed.Avatar == Unset ? user.HeadDefaultId : changed.Avatar;
            user.FlagId = changed.Flag == Unset ? user.FlagId : changed.Flag;
            yield break;
        }
        // A null answer means that the request brought nothing back and is treated as a network
        // failure; an answer with a result other than 0 is a refusal by the server.
        if (answer == null)
            NetworkUtils.BadNetwork();
        else
            NetworkUtils.Tell(Language.GetText("UserProfile.EditPanel.Refused"));
        // All screens have been showing the choices.
        EventCenter.Invoke(EventNames.UserNameChangeEvent, user.Name);
        EventCenter.Invoke(EventNames.AvatarChangeEvent, user.HeadDefaultId);
        EventCenter.Invoke(EventNames.PlayerFlagChaned);
    }
}
