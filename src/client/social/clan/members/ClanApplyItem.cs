/*
 * Shows one applicant with buttons to agree or ignore, or the answer already given. The answers
 * live in a dictionary shared with the window and keyed by Uid, so they outlast the reuse of this
 * row. A click on the avatar asks the window for the operation menu through an event.
 */
namespace Snoutkin.Client;

/// <summary>Somebody who would like to join.</summary>
public sealed class ClanApplyItem : Component
{
    [Child("PlayerInfo")] private PlayerInfoNode _avatar = null!;
    [Child("Agree")] private Button _agreeBtn = null!;
    [Child("Ignore")] private Button _ignoreBtn = null!;
    [Child("Result")] private Text _resultText = null!;

    private PlayerBaseData? _data;
    private Dictionary<int, string> _answers = [];

    protected override void Awake()
    {
        _agreeBtn.OnClick += () => Answer("Clan.ApplyList.WaitList.Agreed", ClanMgr.Instance.DoApplyAgree);
        _ignoreBtn.OnClick += () => Answer("Clan.ApplyList.WaitList.Refused", ClanMgr.Instance.DoApplyIgnore);
        _avatar.SetAvatarClickHandle(player =>
            EventCenter.Invoke(EventNames.ShowClanOperationMenuEvent, new OperationMenuData(Screens.WorldToScreen(_avatar.Avatar.Node.Position), player)));
    }

    /// <param name="answers">Kept by the window: this row will show others, and the same player again.</param>
    public void SetData(PlayerBaseData player, Dictionary<int, string> answers)
    {
        (_data, _answers) = (player, answers);
        _avatar.SetPlayerData(player, hideIconWhenNotVip: true, 5);
        // A player without an entry gets the empty text, which ShowResult takes as not answered
        // yet.
        ShowResult(answers.GetValueOrDefault(player.Uid, ""));
    }

    private void ShowResult(string text)
    {
        // Text and buttons exclude each other: an empty text shows both buttons, any other hides
        // them.
        _resultText.Content = text;
        _resultText.Node.SetActive(text.Length > 0);
        _agreeBtn.Node.SetActive(text.Length == 0);
        _ignoreBtn.Node.SetActive(text.Length == 0);
    }

    private void Answer(string resultKey, Action<long, long, Action?> request)
    {
        if (_data == null)
            return;
        // The answer is stored and shown before the request leaves, and with the buttons gone it
        // cannot be given twice from this row.
        ShowResult(_answers[_data.Uid] = Language.GetText(resultKey, true));
        request(Global.UserData.FamilyId, _data.Uid, null);
    }
}
