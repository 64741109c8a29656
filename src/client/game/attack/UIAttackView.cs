/*
 * Leads one attack from the choice of a building to the return to the wheel. OnOpen takes the
 * attack data, and the event of a chosen part starts StartAttack, which asks the server. With a
 * result, Blast plays the shot, the pet, the badge, the sum and the result sheet in turn; without
 * one, the view leaves straight away. The shell reports its hit through an event while Shoot is
 * still under way. The chosen part locks out a second shot, and the stored result is handed to the
 * wheel by BackToWheel.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One attack, from the island that drops in to the way back to the wheel.</summary>
public sealed partial class UIAttackView : BattleView
{
    [Child("Islands/IslandNode")] private Node _islandNode = null!;
    [Child("Cannon")] private AttackCannon _cannon = null!;
    [Child("TargetSelectPanel")] private AttackTargetSelectPanel _targetSelectPanel = null!;
    [Child("NoTargetTip")] private Image _noTargteTip = null!;
    [Child("AttackedPlayerInfo")] private Node _attackedPlayerInfo = null!;
    [Child("AttackedPlayerInfo/PlayerInfo")] private PlayerInfoNode _playerInfoNode = null!;
    private AttackData _attackData = null!;
    /// <summary>
    /// Stays null when the request brings no result, and BackToWheel then passes that null on with
    /// its event.
    /// </summary>
    private AttackResultData? _attackResultData;
    private IslandPartData? _curSelPartData;

    /// <summary>The player has chosen: the target stays.</summary>
    public bool IsShooting => _curSelPartData != null;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.OnIslandPartSelected, OnIslandPartSelected);
        this.Hear(EventNames.AttackShellHitTarget, OnAttackShellHitTarget);
        (_islandNode.Scale, _islandNode.LocalPosition) = (.8f, (0, -20));
        _targetSelectPanel.SetAttackView(this);
        _attackedPlayerInfo.SetActive(false);
        _noTargteTip.Node.SetActive(false);
        _petUseSkillView.Node.SetActive(false);
        _noTargteTip.SetNativeSize();
        _noTargtOriginY = _noTargteTip.Node.LocalPosition.Y;
    }

    /// <summary>The attack has to be made; only the list of targets can be put away.</summary>
    public override void HandlerForBackButton() => _targetSelectPanel.ClosePanel();

    /// <summary>
    /// Without attack data there is nobody to aim at: the window closes and _attackData stays
    /// unset, so nothing past this check may run.
    /// </summary>
    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not AttackData attackData)
        {
            CloseWithoutParam();
            return;
        }
        _attackData = attackData;
        _targetSelectPanel.SetAttackData(attackData);
    }

    private void OnIslandPartSelected(object? part)
    {
        // One shell for each attack, and none while the island is being changed.
        if (part is not IslandPartData partData || IsShooting || _nextIsland != null)
            return;
        // Set before the routine starts: from here on IsShooting is true, a second choice is
        // dropped, and a pet offer still waiting out its delay is not shown.
        _curSelPartData = partData;
        StartRoutine(StartAttack(partData));
        if (_petUseSkillView.Node.ActiveSelf)
            _petUseSkillView.Hide();
    }

    public IEnumerator StartAttack(IslandPartData partData)
    {
        _targetSelectPanel.PlayExitAnimat();
        _curIsland?.PlayHideButtonAnimat(partData.Type);
        var pet = _petUseSkillView.CurSelPetData;
        // Only the elephant plays before the request. Bear and dragon need the server's result and
        // have their turn in PlayPetSkill.
        if (pet?.Id == PetIds.Elephant)
            yield return StartRoutine(ElephantSkillAnim());
        int ret = 0;
        yield return GameStateUtils.ActiveLoadingUntil(AttackMgr.Instance.RequestAttack(
            _attackData.CurrentTargetData, partData.Type, (result, code) => (_attackResultData, ret) = (result, code), pet?.Id));
        // The server sends the energy only in some replies; without it the pet keeps the value it
        // has.
        if (_attackResultData?.PetCurrentEnergy is { } energy)
            pet?.SetCurEnergy(energy);
        if (_attackResultData != null)
        {
            // Started but not awaited, so StartAttack ends with the answer and does not last as
            // long as the show.
            StartRoutine(Blast(_attackResultData));
            yield break;
        }
        PlayExitAttackView(null);
        // Without an answer it may have hit, and then it is paid.
        TopTip.Show(Language.GetText(ret == HTTP.UnknowErrorCode ? "Common.BadNetwork.Tips2" : "Attack.BuildingDestroyed"));
    }

    /// <summary>Whatever happens to the show: the shot is paid, and the player gets to read about it.</summary>
    private IEnumerator Blast(AttackResultData result)
    {
        // Shoot and PlayPetSkill give up when there is no island, but that ends only their own
        // routine: badge, sum and sheet still follow.
        yield return StartRoutine(Shoot(result));
        yield return StartRoutine(PlayPetSkill(result));
        ShowAttackedPlayerInfo(result);
        ShowSum(result);
        yield return ShowResult(new StealAttackResultData(result), PlayExitAttackView);
    }

    private IEnumerator Shoot(AttackResultData result)
    {
        if (_curIsland == null)
            yield break;
        // Runs beside the cannon and is not waited for, so that loading does not hold up the shot.
        StartRoutine(_curIsland.PreLoadAttackAssets(result.IsBlocked));
        yield return _cannon.BombIsland(result, _curIsland.GetBoomTargetPosition(result.IslandPartType));
    }

    /// <summary>
    /// Called by the event while the shell lands, before BombIsland has let Shoot go on. A blocked
    /// or penetrating shot strikes the shield; any other brings the building down at once. With
    /// IsPenetrate the building is left to the dragon's fire in Burn.
    /// </summary>
    private void OnAttackShellHitTarget(object? args)
    {
        if (args is not AttackResultData result || _curIsland == null)
            return;
        if (result.IsBlocked || result.IsPenetrate)
            _curIsland.BombShield(result.IslandPartType, result.remainShieldNum, result.HasMiniShield, result.ShieldSkinId);
        else
            _curIsland.BombIslandPart(result.IslandPartType);
        // Comes on top of the shield or building effect, since the victim's pet can defend in
        // either case.
        if (result.IsDefensedByPet)
            ShowPetShield(_curIsland);
        AudioPlayer.Play(result.IsBlocked ? AudioNames.WheelGoldSmall : AudioNames.WheelGoldLarge, .6f);
    }

    private void ShowAttackedPlayerInfo(AttackResultData result)
    {
        _attackedPlayerInfo.SetActive(true);
        _playerInfoNode.SetPlayerData(_attackData.CurrentTargetData.PlayerData, hideIconWhenNotVip: true, nameMaxLen: 8);
        // Where the picture will stand when the badge has grown.
        EmojiNode.ShowAttackEmoji(_playerInfoNode.Avatar.Node.Position, result.IsBlocked);
        // Only after the avatar's position has been read: under a parent scaled to 0 it would
        // collapse onto the badge's origin, and the emoji would stand there.
        _attackedPlayerInfo.Scale = 0;
        _attackedPlayerInfo.ScaleTo(1, .3f, Ease.OutBack);
    }

    /// <summary>
    /// Serves both endings, as the sheet's callback and directly after a failed request; the
    /// argument is there only to fit the callback.
    /// </summary>
    private void PlayExitAttackView(object? _) => Leave(PlayExitAnimat);

    /// <summary>
    /// These movements are started together and not awaited. ThrowCoins does nothing if no sum was
    /// shown, which covers a failed request and an empty haul.
    /// </summary>
    private void PlayExitAnimat()
    {
        EmojiNode.Hide();
        ThrowCoins();
        if (_curIsland != null)
        {
            _curIsland.Node.ScaleTo(.3f, 1);
            // A whole canvas width to the side, which takes the shrinking island out of the
            // picture.
            _curIsland.Node.LocalMoveTo((Global.CanvasSize.X, 100), 1, Ease.OutSine);
        }
        _cannon.PlayExitAnimat();
        _attackedPlayerInfo.ScaleTo(0, .3f);
    }

    /// <summary>
    /// The order matters: the scene is switched first, so that listeners get the result with the
    /// wheel in place. The attack channel is released before the callback and before the wheel is
    /// told, and the money counter is let go last.
    /// </summary>
    protected override IEnumerator BackToWheel(Action callback)
    {
        yield return GameSceneController.Instance.SwitchAttackToWheel();
        EventCenter.Invoke(EventNames.WheelEventAttackComplete, _attackResultData);
        BattleScreen.Leave(GameStateChannel.Attack);
        callback();
        WheelMgr.Instance.OnAttackComplete();
        Global.UserData.Money.ResumeValue();
    }
}
