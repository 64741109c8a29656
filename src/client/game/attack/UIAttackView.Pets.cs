/*
 * Plays the pets' part in an attack on top of the main flow. ShowUseSkillView offers a pet before
 * the shot, and StartAttack waits for ElephantSkillAnim before it asks the server. Once the shell
 * has been fired, PlayPetSkill looks at the pet named in the result and runs the bear or the
 * dragon, while ShowPetShield is started from the shell's hit when the victim's own pet has
 * defended. The clips steer the timing through named events, and steps that come after a delay
 * check first that the island is still there.
 */
using System.Collections;

namespace Snoutkin.Client;

// The pets that help: the elephant hides the player, the bear loots, the dragon burns through shields.
public sealed partial class UIAttackView
{
    private static readonly Color Dark = Color.Parse("#0D1640");

    [Child("PetUseSkillView")] private UIPetUseSkillView _petUseSkillView = null!;
    [Child("PetAddMoney")] private Template _attackPetAddMoney = null!;
    [Child("ElephantSkill")] private Template _elephantSkill = null!;
    [Child("BearSkill")] private Template _bearSkill = null!;
    [Child("DragonSkill")] private Template _dragonSkill = null!;
    [Child("DragonFire")] private Template _dragonFire = null!;
    [Child("MiniShield")] private Template _miniShield = null!;
    /// <summary>
    /// Reset when the elephant starts, set by its "go" event and polled by the wait in
    /// ElephantSkillAnim.
    /// </summary>
    private bool _elephant_skill_go;

    /// <summary>
    /// With none of the three pets unlocked there is no delay and the panel is switched off.
    /// </summary>
    private IEnumerator ShowUseSkillView(float delay)
    {
        bool isOffered = PetMgr.Instance.Data.IsAnyUnlocked(PetIds.Elephant, PetIds.Bear, PetIds.Dragon);
        if (isOffered)
            yield return Yielders.GetWaitForSeconds(delay);
        // The player may have chosen a target during the delay; an offer shown now would come too
        // late for StartAttack, which reads the picked pet at its start.
        if (IsShooting)
            yield break;
        _petUseSkillView.Node.SetActive(isOffered);
        if (isOffered)
            _petUseSkillView.Show(UIPetUseSkillViewType.Attack);
    }

    /// <summary>
    /// Returns at "go", not at the end of the clip, so the attack request can start while the
    /// elephant is still playing.
    /// </summary>
    private IEnumerator ElephantSkillAnim()
    {
        _elephant_skill_go = false;
        var elephant = _elephantSkill.Create<ClipPlayer>(Node);
        elephant.OnEvent = (name, _) =>
        {
            if (name != "go")
                return;
            _elephant_skill_go = true;
            Darken();
        };
        elephant.OnComplete = _ => elephant.Node.Destroy();
        elephant.Play("animation");
        // The second condition ends the wait when the clip is destroyed without having sent "go";
        // otherwise the attack would hang here.
        yield return Wait.Until(() => _elephant_skill_go || !elephant.IsAlive());
    }

    private void Darken()
    {
        // Takes the view's own place among its siblings, so that the sheet lies behind the view
        // and not over it.
        var dark = new Node("blackBG", Node.Parent) { SizeDelta = Node.Parent!.Size, SiblingIndex = Node.SiblingIndex };
        var image = dark.Add<Image>();
        (image.Color, image.RaycastTarget) = (Dark.WithAlpha(0), false);
        // Visible for 1.2 seconds in all: .1 in, 1 held, .1 out. The node goes with the end of the
        // sequence.
        Tween.Sequence(image.FadeTo(.6f, .1f), Tween.Wait(1), image.FadeTo(0, .1f)).OnEnd(dark.Destroy);
    }

    /// <summary>
    /// The picture lasts 2.3 seconds (.2 + .5 + .4 + 1.2). Alpha sits on the group, so light and
    /// shield fade as one.
    /// </summary>
    private void ShowPetShield(IslandView island)
    {
        var shield = new Node("PetShieldNode", island.Node) { LocalPosition = (0, 260) };
        var group = shield.Add<Group>();
        group.Alpha = 0;
        var light = AddPicture("Light", "pet_light_effect", shield);
        light.Scale = 4;
        var turning = light.RotateBy(-360, 6.5f, Ease.Linear).Loop();
        AddPicture("Shield", "pet_shield", shield);
        Tween.Sequence(Tween.Wait(.2f), group.FadeTo(1, .5f), Tween.Wait(.4f), group.FadeTo(0, 1.2f)).OnEnd(() =>
        {
            // The turning loops without an end of its own, so it is stopped before its node is
            // destroyed.
            turning.Kill();
            shield.Destroy();
        });
        StartRoutine(ElephantAutoSkillAnim(island));
    }

    private static Node AddPicture(string name, string sprite, Node parent)
    {
        var image = new Node(name, parent).Add<Image>();
        (image.Sprite, image.RaycastTarget) = (GlobalAssets.GetSprite(Global.Assets.CocosCommon, sprite), false);
        image.SetNativeSize();
        return image.Node;
    }

    private static IEnumerator ElephantAutoSkillAnim(IslandView island)
    {
        yield return Yielders.GetWaitForSeconds(1);
        // A second has passed since the hit, so the island is checked again; without the
        // elephant's prefab the defence shows only the shield.
        if (!island.IsAlive() || Global.Assets.PetCommonRes?.GetPetPrefab(PetIds.Elephant) is not { } template)
            yield break;
        var elephant = template.Create<ClipPlayer>(island.Node);
        (elephant.Node.LocalPosition, elephant.Node.Scale) = ((0, -25), 0);
        elephant.Skin = "3";
        elephant.Play(Random.Shared.NextSingle() > .5f ? "daiji_1" : "daiji_2");
        elephant.Queue("daiji", loop: true);
        // Two seconds from growing to shrinking, beginning one second after ShowPetShield.
        Tween.Sequence(elephant.Node.ScaleTo(.6f, .25f, Ease.OutSine), Tween.Wait(1.5f), elephant.Node.ScaleTo(0, .25f, Ease.InSine));
    }

    /// <summary>
    /// Ends at once without an island. The dragon's turn finishes before the bear is tested, and
    /// for any pet but these two nothing is played.
    /// </summary>
    private IEnumerator PlayPetSkill(AttackResultData result)
    {
        if (_curIsland == null)
            yield break;
        if (result.AttackPetId == PetIds.Dragon)
            yield return DragonSkillAnim(result, _curIsland);
        if (result.AttackPetId != PetIds.Bear)
            yield break;
        yield return Yielders.GetWaitForSeconds(.5f);
        yield return BearSkillAnim(result, _curIsland);
    }

    private IEnumerator BearSkillAnim(AttackResultData result, IslandView island)
    {
        var bear = _bearSkill.Create<ClipPlayer>(Node);
        // The shake and the coins hang on the clip's "bang", so they stay in step with the
        // drawing.
        bear.OnEvent = (name, _) =>
        {
            if (name != "bang")
                return;
            PlayShakeAnim(island);
            island.AddCoinAnimForSkill();
        };
        bear.Play("skill");
        // Zero means that no second building was hit. The 3.4 seconds run from the start of the
        // clip, beside the wait below, and the island may be gone when they are over.
        if (result.AnotherBuilding > 0)
            Utils.DelayCall(() =>
            {
                if (island.IsAlive())
                    island.AttackBuildingForSkill((IslandPartType)result.AnotherBuilding);
            }, 3.4f);
        AudioPlayer.Play("Assets/Audio/Pet/PetBearLoot");
        // Holds back the added money, and with it the badge and the sum in Blast, until the bear
        // has finished.
        yield return Wait.While(() => bear.IsPlaying);
        if (result.AttackPetAddMoney > 0)
            ShowAddedMoney(result.AttackPetAddMoney, island);
    }

    private void PlayShakeAnim(IslandView island)
    {
        island.ShakeBuildingExcept(0);
        _cannon.Shake();
        GameBackGround.Instance?.Shake();
    }

    private void ShowAddedMoney(long money, IslandView island)
    {
        var label = _attackPetAddMoney.Create<Text>(island.Node);
        label.Content = "+" + StringUtils.FormatNumberWithSplit(money);
        (label.Node.LocalPosition, label.Node.Scale) = ((0, 160), .2f);
        // The label stands for three seconds, which nobody waits for: the attack goes on
        // meanwhile.
        Tween.Sequence(label.Node.ScaleTo(1, .25f), Tween.Wait(2.5f), label.FadeTo(0, .25f)).OnEnd(label.Node.Destroy);
    }

    /// <summary>
    /// Dragon and fire share one place and one mirroring, so that the flame fits the mouth on
    /// either side.
    /// </summary>
    private IEnumerator DragonSkillAnim(AttackResultData result, IslandView island)
    {
        yield return Yielders.GetWaitForSeconds(.5f);
        var place = island.GetBoomTargetPosition(result.IslandPartType);
        var fire = _dragonFire.Create<ClipPlayer>(Node);
        var dragon = _dragonSkill.Create<ClipPlayer>(Node);
        fire.Node.Position = dragon.Node.Position = place;
        fire.Node.SetActive(false);
        // It comes from the side with more room.
        float side = Node.WorldToLocal(place).X > 0 ? -1 : 1;
        // A target at local X 200 gives -1 and mirrors both clips; one at -200, or exactly 0,
        // gives 1 and leaves them as drawn.
        dragon.Node.Scale = fire.Node.Scale = (side, 1);
        // Whatever event comes first brings out the fire, but the burning starts only at "fire".
        dragon.OnEvent = (name, _) =>
        {
            fire.Node.SetActive(true);
            fire.Play("animation2");
            if (name == "fire")
                Burn(result, island, place);
        };
        dragon.Play(result.IsPenetrate ? "animation" : "animation3");
        yield return Wait.While(() => dragon.IsPlaying);
        dragon.Node.Destroy();
        fire.Node.Destroy();
    }

    /// <summary>
    /// A penetrating shell has only struck the shield in OnAttackShellHitTarget; the building
    /// itself falls here, .4 seconds after the flame.
    /// </summary>
    private void Burn(AttackResultData result, IslandView island, Vec2 place)
    {
        AudioPlayer.Play(AudioNames.BuildingBurn);
        Utils.DelayCall(() =>
        {
            if (!island.IsAlive())
                return;
            if (result.HasMiniShield)
            {
                var shield = _miniShield.Create<ClipPlayer>(Node);
                shield.Node.Position = place;
                // The skin follows the number of the part: a part with the value 2 wears "dun2".
                shield.Skin = "dun" + (int)result.IslandPartType;
                shield.OnComplete = _ => shield.Node.Destroy();
                shield.Play("dun");
                AudioPlayer.Play(AudioNames.WheelGoldSmall);
            }
            island.BombIslandPart(result.IslandPartType);
        }, .4f);
    }
}
