using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>The player's own card. What is chosen in edit mode is shown everywhere at once and saved when the window closes.</summary>
public sealed class UserProfilePanel : UIWin
{
    private const int Unset = -1;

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
    private string _name = "";
    private int _avatarId = Unset, _flagId = Unset, _picFrameId = Unset;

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
        var user = _user = Global.UserData;
        (_name, _avatarId, _flagId, _picFrameId) = (user.Name, user.HeadDefaultId, user.FlagId, user.PicFrameId);
    }

    protected override void OnWinDisable()
    {
        // A logout closes the window too, and then there is nobody left to save for.
        if (_user == Global.UserData)
            CoroutineProxy.Start(Save(_user, _name, _avatarId, _flagId, _picFrameId));
        (_name, _avatarId, _flagId, _picFrameId) = ("", Unset, Unset, Unset);
    }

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

    private void OnNameChanged(object? name) => _name = name as string ?? "";

    private void OnItemSelected(object? args)
    {
        if (args is not SelectedItemData item)
            return;
        switch (item.ItemType)
        {
            case WidgetItemType.PicFrame:
                _picFrameId = item.ItemIdx;
                _userInfoPanel.UpdatePicFrame(item.ItemIdx);
                if (UserInfoMgr.Instance.IsOwnPicFrame(item.ItemIdx))
                    EventCenter.Invoke(EventNames.PicFrameChangeEvent, item.ItemIdx);
                break;
            case WidgetItemType.Flag:
                _flagId = item.ItemIdx + 1;
                _userInfoPanel.UpdateFlag(_flagId);
                EventCenter.Invoke(EventNames.PlayerFlagChaned);
                break;
            case WidgetItemType.Avatar:
                _avatarId = item.ItemIdx;
                _userInfoPanel.UpdateAvatar(item.ItemIdx);
                EventCenter.Invoke(EventNames.AvatarChangeEvent, item.ItemIdx);
                break;
        }
    }

    private static IEnumerator Save(UserData user, string name, int avatarId, int flagId, int picFrameId)
    {
        if (name.Length > 0 && name != user.Name || avatarId != user.HeadDefaultId || flagId != user.FlagId)
            yield return SaveInfo(user, name, avatarId, flagId);
        if (picFrameId == user.PicFrameId)
            yield break;
        bool isDone = false;
        if (UserInfoMgr.Instance.IsOwnPicFrame(picFrameId))
            yield return UserInfoMgr.RequestChangePicFrame(picFrameId, success => isDone = success);
        // Setting it tells all screens; after a refusal they go back to the frame that is worn.
        user.PicFrameId = isDone ? picFrameId : user.PicFrameId;
    }

    private static IEnumerator SaveInfo(UserData user, string name, int avatarId, int flagId)
    {
        JToken? answer = null;
        yield return UserInfoMgr.RequestUserInfoUpdate(name, avatarId, flagId, reply => answer = reply);
        if (JsonUtils.GetRequestRet(answer) == 0)
        {
            user.Name = name.Length > 0 ? name : user.Name;
            (user.HeadDefaultId, user.FlagId) = (avatarId, flagId);
            yield break;
        }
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
