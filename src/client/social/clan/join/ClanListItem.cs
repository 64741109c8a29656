/*
 * Fills one row of the clan list and lets the player look at the clan, ask to enter it or join it
 * at once. SetData stores the clan that the click handlers from Awake read later, so one row can
 * be reused for other clans. Apply and Join send the same ClanMgr.DoApplyClan request and differ
 * in what follows: Apply marks the clan as asked, while Join writes the clan into Global.UserData
 * and enters it.
 */
namespace Snoutkin.Client;

/// <summary>A clan that can be joined, or asked.</summary>
public sealed class ClanListItem : Component
{
    private const int Open = 2;

    [Child] private Button _btn = null!;
    [Child("Icon")] private Image _clanIcon = null!;
    [Child("Name")] private Text _clanNameText = null!;
    [Child("Level")] private Text _clanLevelText = null!;
    [Child("Activeness/Text")] private Text _activenessText = null!;
    [Child("Members/Text")] private Text _memberNumText = null!;
    [Child("Apply")] private Button _applyBtn = null!;
    [Child("Apply/Text")] private Text _applyBtnText = null!;
    [Child("Join")] private Button _joinBtn = null!;

    private ClanListItemData? _data;

    protected override void Awake()
    {
        _applyBtn.OnClick += Apply;
        _joinBtn.OnClick += Join;
        _btn.OnClick += () =>
        {
            if (_data != null)
                UIManager.Open(WinID.UIClanMemberPanel, _data.familyId);
        };
    }

    public void SetData(ClanListItemData data)
    {
        _data = data;
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(data.icon);
        _clanNameText.Content = data.name;
        _activenessText.Content = StringUtils.FormatNumberWithSplit(data.activeness);
        _memberNumText.Content = StringUtils.Format("{0}/{1}", data.memNum, data.MaxNum);
        _clanLevelText.Content = StringUtils.FormatLanguage("Common.Level", data.Level);
        ShowButtons(data);
    }

    private void ShowButtons(ClanListItemData data)
    {
        // Exactly one of the two buttons is visible: joinOp 2 shows Join, any other value shows
        // Apply.
        _joinBtn.Node.SetActive(data.joinOp == Open);
        _applyBtn.Node.SetActive(data.joinOp != Open);
        bool isApplied = data.isApplied == 1, isFull = data.memNum >= data.MaxNum;
        Utils.SetButtonLocked(_joinBtn, isFull);
        // A full clan locks both buttons, so 50 members of 50 is already too many; a pending
        // application locks only this one.
        Utils.SetButtonLocked(_applyBtn, isApplied || isFull);
        _applyBtnText.Content = Language.GetText(isApplied ? "Clan.ApplyList.Applyed.Btn" : "Clan.ApplyList.Apply.Btn", true);
    }

    private void Apply()
    {
        if (_data is not { } clan)
            return;
        ClanMgr.Instance.DoApplyClan(clan.familyId, () =>
        {
            TopTip.Show(Language.GetText("Clan.ApplyList.Apply.Send", true), 2);
            // The mark is kept on the data object, so the row is drawn locked when SetData gets
            // this clan again.
            clan.isApplied = 1;
            // The row may show another clan by now.
            if (this.IsAlive() && _data == clan)
                ShowButtons(clan);
        });
    }

    private void Join()
    {
        // The local keeps the clan that was clicked, even if SetData gives the row another one
        // before the answer.
        if (_data is not { } clan)
            return;
        ClanMgr.Instance.DoApplyClan(clan.familyId, () =>
        {
            (Global.UserData.FamilyId, Global.UserData.FamilyIcon, Global.UserData.FamilyName) = (clan.familyId, clan.icon, clan.name);
            ClanJump.EnterOwnClan();
        });
    }
}
