/*
 * Draws a player's card in two passes. SetData shows at once what the caller has and sends a
 * request; OnUserInfo then fills in clan, prosperity, pets and bars and passes the reply on as
 * GetUserInfoComplete. _uid ties an answer to the player now on the card, and _isKnown tells
 * whether that answer has come, so that AnswerLost repeats the request only while it is missing.
 * The panel can be reused for another player, and ForgetLast then clears values left from the one
 * before.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// A player's card, as both profiles show it. It begins with what the caller knows and asks the server for the rest.
/// </summary>
public sealed class UserInfoPanel : Component
{
    private const int MinersOfAnIsland = 5;
    private const int Signatures = 22;

    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("NameItem")] private NameItem _nameItem = null!;
    [Child("Flag")] private Image _flag = null!;
    [Child("Uid")] private Text _userIdText = null!;
    [Child("Stars/Text")] private Text _startNumText = null!;
    [Child("Prosperity/Text")] private Text _prosperityText = null!;
    [Child("Signature/Text")] private Text _signDescText = null!;
    [Child("Clan")] private Node _clanInfo = null!;
    [Child("Clan/Icon")] private Image _clanIcon = null!;
    [Child("Clan/Name")] private Node _clanNameItem = null!;
    [Child("Clan/Name")] private Text _clanNameText = null!;
    [Child("Pets")] private Node _pets = null!;
    [Child("Bars")] private Node _bars = null!;

    private int _uid;
    private bool _isKnown;

    /// <summary>The game knows the local player itself, and he may have chosen another name or flag before the answer comes.</summary>
    private bool _isOwn;

    private IEnumerable<Image> _petList => _pets.Children.Select(static pet => pet.Find("Picture")!.Get<Image>()!);

    protected override void Awake()
    {
        _userIdText.Node.SetActive(false);
        this.Hear(EventNames.AnswerLost, _ =>
        {
            if (!_isKnown)
                Ask();
        });
    }

    public void SetData(PlayerBaseData player)
    {
        Show(player);
        SetClan(player);
    }

    public void SetData(LeaderboardRankData row)
    {
        Show(row.BaseData);
        SetProsperity(row.prosperity);
        SetClan(row.BaseData);
    }

    private void Show(PlayerBaseData player)
    {
        // For the same player the old values stay until the new answer, so the card does not go
        // empty in between.
        if (_uid != player.Uid)
            ForgetLast();
        (_uid, _isOwn) = (player.Uid, player == Global.UserData);
        _avatar.SetPlayerData(player);
        SetSummary(player);
        _isKnown = false;
        Ask();
    }

    private void Ask() => CoroutineProxy.Start(UserInfoMgr.RequestUserInfoData(_uid, OnUserInfo));

    /// <summary>Of whom the card showed before.</summary>
    private void ForgetLast()
    {
        _userIdText.Node.SetActive(false);
        SetProsperity(0);
        SetPets([]);
        SetBars(null, null);
    }

    private void SetSummary(PlayerBaseData player)
    {
        _startNumText.Content = player.StarNum.ToString(CultureInfo.InvariantCulture);
        _nameItem.SetData(player, hideIconWhenNotVip: false, player.Name.Length);
        UpdateFlag(player.FlagId);
        // Next excludes its upper bound, so Signatures + 1 yields 1 to 22. The line is drawn anew
        // on each call and does not come from the player's data.
        _signDescText.Content = Language.GetText("UserProfile.PersonalSignature." + Random.Shared.Next(1, Signatures + 1).ToString(CultureInfo.InvariantCulture));
    }

    private void SetClan(PlayerBaseData player)
    {
        _clanNameItem.SetActive(player.FamilyId != 0);
        _clanNameText.Content = player.FamilyName ?? "";
        _clanIcon.Sprite = ClanIcon(player.FamilyIcon);
        _clanInfo.SetActive(player.FamilyId > 0);
    }

    public static Sprite? ClanIcon(int icon) =>
        GlobalAssets.GetSprite(Global.Assets.ClanIconAtlas, "sys_clan_icon_" + icon.ToString(CultureInfo.InvariantCulture));

    private void SetProsperity(int prosperity) => _prosperityText.Content = StringUtils.FormatNumberWithSplit(prosperity);

    private void OnUserInfo(JToken? reply)
    {
        if (JsonUtils.GetRequestRet(reply) != 0 || !this.IsAlive())
            return;
        var data = JsonUtils.GetJson(reply, "data");
        var player = new PlayerBaseData(data);
        // The card may have been opened again for somebody else meanwhile.
        if (player.Uid != _uid)
            return;
        _isKnown = true;
        if (!_isOwn)
            SetSummary(player);
        SetClan(player);
        SetProsperity(JsonUtils.GetInt(data, "prosperity"));
        var card = JsonUtils.GetJson(data, "card");
        SetPets(JsonUtils.GetArray(card, "pets"));
        SetBars(JsonUtils.GetJson(card, "counter"), JsonUtils.GetJson(card, "total"));
        // Raised last and only for the player on the card, with the whole reply;
        // OtherUserProfilePanel reads the data from it to choose its friend buttons.
        EventCenter.Invoke(EventNames.GetUserInfoComplete, reply);
    }

    /// <summary>Pets that the player has are in colour.</summary>
    private void SetPets(JToken[] ids)
    {
        var pets = _petList.ToArray();
        // All are greyed first because the pictures keep their look from the last answer.
        foreach (var pet in pets)
            pet.Look = Look.Grey;
        // Ids start at 1, so id 1 colours the first picture. Ids out of range are pulled to the
        // nearest end: with 6 pictures, id 0 becomes index 0 and id 9 becomes index 5.
        foreach (var id in ids)
            pets[Math.Clamp(JsonUtils.ToInt(id) - 1, 0, pets.Length - 1)].Look = Look.Normal;
    }

    private void SetBars(JToken? counter, JToken? total)
    {
        // The local player's MaxIsland sets the scale for anybody's card: at 20 islands the miner
        // bar is full at 100. Only the third bar takes its maximum from the reply.
        int islands = Global.UserData.MaxIsland;
        SetBar(0, JsonUtils.GetFloat(counter, "island"), islands);
        SetBar(1, JsonUtils.GetFloat(counter, "miner"), islands * MinersOfAnIsland);
        SetBar(2, JsonUtils.GetFloat(counter, "manorBuildings"), JsonUtils.GetFloat(total, "manorBuildings"));
    }

    private void SetBar(int index, float value, float most)
    {
        var bar = _bars.Children[index].Find("ProgressBar")!;
        // A maximum of 0 would mean dividing by 0, so the bar is left empty then. A value of 30
        // out of 120 gives 0.25 and the text 30/120.
        bar.Find("Fill")!.Get<UIFillSlicedImage>()!.sliceFillAmount = most > 0 ? value / most : 0;
        bar.Find("Text")!.Get<Text>()!.Content = string.Create(CultureInfo.InvariantCulture, $"{value}/{most}");
    }

    public void UpdateAvatar(int id) => _avatar.UpdateHead(id, "");
    public void UpdatePicFrame(int id) => _avatar.SetPicFrame(id);

    public void UpdateFlag(int id)
    {
        // Flag ids start at 1; a lower one keeps the picture that is there.
        if (id >= 1)
            _flag.Sprite = FlagItem.GetSprite(id);
    }

    public void UpdateUid(string uid)
    {
        // An empty uid changes nothing; any other makes the line visible again after Awake or
        // ForgetLast has hidden it.
        if (uid.Length == 0)
            return;
        _userIdText.Node.SetActive(true);
        _userIdText.Content = StringUtils.FormatLanguage("Settings.SettingPanel.Uid", uid);
    }
}
