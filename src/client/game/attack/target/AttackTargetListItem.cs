/*
 * Fills one row of the target list and passes a tap on it to whoever set the callback. SetData
 * clears what the previous target left on the row, then sets the avatar, name, description, shield
 * skin and clan, and shows one of the three buttons. All three lead to OnButtonClick, which hands
 * over the stored target. The flag that holds back quick second taps lives on AttackMgr, so it
 * counts for all rows together.
 */
namespace Snoutkin.Client;

/// <summary>One player whom the attack can be turned to, and why.</summary>
public sealed class AttackTargetListItem : Component
{
    private const float ChoicePause = 3, ClanLineHeight = 31;

    [Child("Bg0")] private Node _evenBg = null!;
    [Child("Bg1")] private Node _oddBg = null!;
    [Child("Panel/Avatar")] private AttackTargetAvatar _targetAvatar = null!;
    [Child("Panel/TargetInfo/NameItem")] private NameItem _nameItem = null!;
    [Child("Panel/TargetInfo/Desc")] private Text _descText = null!;
    [Child("Panel/TargetInfo/ClanIcon")] private Image _familyIcon = null!;
    [Child("Panel/TargetInfo/ClanName")] private Text _familyName = null!;
    [Child("Panel/TargetInfo/InfoNode")] private Node _infoNode = null!;
    [Child("Panel/TargetInfo/InfoNode/IconAttack")] private Node _iconAttack = null!;
    [Child("Panel/TargetInfo/InfoNode/IconSteal")] private Node _iconSteal = null!;
    [Child("Panel/TargetInfo/InfoNode/Count")] private Text _count = null!;
    [Child("Panel/ShieldSkin")] private Image _sheildSkinImg = null!;
    [Child("Panel/Empty")] private Node _emptyIcon = null!;
    [Child("Panel/BtnRandom")] private Button _btnRandom = null!;
    [Child("Panel/BtnAttack")] private Button _btnAttack = null!;
    [Child("Panel/BtnAttack/Text")] private Text _attackText = null!;
    [Child("Panel/BtnWanted")] private Button _wantedBtn = null!;
    private AttackTargetData? _targetData;
    private Action<AttackTargetData>? _callback;

    private Button[] Buttons => [_btnRandom, _btnAttack, _wantedBtn];

    protected override void Awake()
    {
        foreach (var button in Buttons)
            button.OnClick += OnButtonClick;
        GuideMgr.Instance.SetTarget(GuideTargetID.AttackBtn, _btnAttack.Node, GuideTargetType.UI);
    }

    public void SetOnClickCallback(Action<AttackTargetData> callback) => _callback = callback;

    public void SetData(AttackTargetData targetData, int index)
    {
        _targetData = targetData;
        // The reset has to come first: the later steps only switch the chosen button and harm icon
        // on, so a row used again would otherwise keep those of its last target as well.
        SetDefaultValue();
        _targetAvatar.SetAttackTargetData(targetData);
        // Rows alternate between the two backgrounds by parity: index 0 and 2 get Bg0, index 1 and
        // 3 get Bg1.
        _evenBg.SetActive(index % 2 == 0);
        _oddBg.SetActive(index % 2 == 1);
        _nameItem.SetData(targetData.PlayerData, hideIconWhenNotVip: true, nameMaxLen: 6);
        SetDescription(targetData);
        ButtonOf(targetData).Node.SetActive(true);
        // There is nothing to pay back to somebody who has done no harm.
        _attackText.Content = Language.GetText(targetData.StealCount + targetData.AttackCount > 0 ? "Attack.Row.Attack" : "Attack.Row.Random");
        _emptyIcon.SetActive(targetData.EmptyFlag);
        SetShieldSkin(targetData);
        SetClan(targetData);
    }

    private void SetDefaultValue()
    {
        _descText.Content = "";
        SetButtonEnable(true);
        foreach (var node in (ReadOnlySpan<Node>)[_infoNode, _iconAttack, _iconSteal, _btnRandom.Node, _btnAttack.Node, _wantedBtn.Node])
            node.SetActive(false);
    }

    /// <summary>
    /// The random type is checked before the warrant, so a random target gets the random button
    /// even when IsWanted is set. Exactly one button is returned, and SetData shows only that one.
    /// </summary>
    private Button ButtonOf(AttackTargetData target) =>
        target.Type == AttackTargetType.Random ? _btnRandom : target.IsWanted ? _wantedBtn : _btnAttack;

    /// <summary>
    /// The first case that holds decides: warrant, raid, attack, then a random tip. With StealCount
    /// 1 and AttackCount 4 the row shows the raid icon, the count 1 and the money taken, and the
    /// four attacks go unmentioned. Without any tips the text stays empty, as SetDefaultValue left
    /// it.
    /// </summary>
    private void SetDescription(AttackTargetData target)
    {
        if (target.IsWanted)
        {
            _descText.Content = target.SrcUid == Global.UserData.Uid
                ? Language.GetText("Attack.TargetItem.Wanted.BySelf")
                : StringUtils.FormatLanguage("Attack.TargetItem.Wanted.ByFriends", target.SrcName);
        }
        else if (target.StealCount >= 1)
        {
            ShowHarm(_iconSteal, target.StealCount);
            _descText.Content = StringUtils.FormatLanguage("Attack.TargetItem.Steal", StringUtils.FormatBigNumber(target.StealMoney, 1));
        }
        else if (target.AttackCount >= 1)
        {
            ShowHarm(_iconAttack, target.AttackCount);
            _descText.Content = Language.GetText("Attack.TargetItem.Attack");
        }
        else if (Language.GetArray("Attack.TargetItem.TipArr") is { Length: > 0 } tips)
        {
            _descText.Content = tips[Random.Shared.Next(tips.Length)];
        }
    }

    private void ShowHarm(Node icon, int count)
    {
        _infoNode.SetActive(true);
        icon.SetActive(true);
        _count.Content = StringUtils.FormatNumberWithSplit(count);
    }

    private void SetShieldSkin(AttackTargetData target)
    {
        // Hidden until the new sprite has been loaded, so the last target's shield skin does not
        // show in the meantime. It stays hidden for an empty island, for skin 0 and when the
        // manager's data says the list needs no skins.
        _sheildSkinImg.Node.SetActive(false);
        if (target.EmptyFlag || target.ShieldSkinID == 0 || !ShieldSkinMgr.Instance.Data.NeedShowInFireList)
            return;
        StartRoutine(ShieldSkinMgr.Instance.LoadFrontSprite(target.ShieldSkinID, sprite =>
        {
            // The row may show somebody else by now.
            if (sprite == null || _targetData != target)
                return;
            _sheildSkinImg.Sprite = sprite;
            _sheildSkinImg.Node.SetActive(true);
        }));
    }

    private void SetClan(AttackTargetData target)
    {
        // For a friend the clan comes from the friend data and is written back into the target,
        // replacing what the server entry gave. When the friend is not found, the entry's own
        // values stay.
        if (target.Type == AttackTargetType.Friend && GameFriendMgr.Instance.GetFriendData(target.Uid, out var friend))
            (target.FamilyId, target.FamilyName, target.FamilyIcon) = (friend.FamilyId, friend.FamilyName ?? "", friend.FamilyIcon);
        bool hasClan = target.FamilyId >= 1;
        _familyIcon.Node.SetActive(hasClan);
        _familyName.Node.SetActive(hasClan);
        var (description, clanY) = (_descText.Node, _familyName.Node.LocalPosition.Y);
        // The height is worked out from the clan name's position and not from the description's
        // own, so filling the row repeatedly does not push the text further down. With the clan
        // name at 10, the description goes to -21 under a clan line, or to 10 in its place when
        // there is no clan.
        description.LocalPosition = (description.LocalPosition.X, hasClan ? clanY - ClanLineHeight : clanY);
        if (!hasClan)
            return;
        _familyIcon.Sprite = GlobalAssets.GetSprite(Global.Assets.ClanIconAtlas, "sys_clan_icon_" + target.FamilyIcon);
        _familyName.Content = target.FamilyName;
    }

    public void SetButtonEnable(bool isEnable)
    {
        Utils.SetButtonLocked(_btnAttack, !isEnable);
        Utils.SetButtonLocked(_btnRandom, !isEnable);
    }

    private void OnButtonClick()
    {
        if (AttackMgr.Instance.isChangeTargeting || _targetData == null)
            return;
        // Set before the callback runs and released by a timer after ChoicePause, whatever came of
        // the choice. The timer's lambda is static and touches only the manager, so it does not
        // depend on this row.
        AttackMgr.Instance.isChangeTargeting = true;
        _callback?.Invoke(_targetData);
        Utils.DelayCall(static () => AttackMgr.Instance.isChangeTargeting = false, ChoicePause);
    }
}
