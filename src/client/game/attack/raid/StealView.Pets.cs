/*
 * Runs the pets' part in a raid. The dog path starts in OnUseDogSkill, which locks the choice,
 * asks for the king's island and plays the dog; each finished clip then returns to
 * OnDogFindCashKingAnimationCallback, which picks the next step from _kingIndex and
 * _isDogFindCashKingRequestFail. A failed request gives the choice back to the player, a found
 * king leads to StartSteal on that island. The cat paths are started by ShowSlotDetails, and both
 * build their show in ShowCat under a temporary effect node.
 */
using System.Collections;

namespace Snoutkin.Client;

// The dog that finds the cash king, and the cats: one guards the victim's coins, the other makes more of the player's.
public sealed partial class StealView
{
    private const string DogSkin = "2", CatSkin = "1";

    [Child("PetUseSkillView")] private UIPetUseSkillView _petUseSkillView = null!;
    [Child("PetSpineNode")] private Node _petSpineNode = null!;
    [Child("TouFrames")] private UIFrameAnimation _touFrameAnim = null!;
    [Child("Dog")] private Template _petSkillDogFindCashKing = null!;
    [Child("CatClaw")] private Template _prefCatDef = null!;
    [Child("CatLight")] private Template _prefCatDefLight = null!;
    [Child("Cat")] private Template _prefCatDefAppear = null!;
    [Child("Smoke")] private Template _buildSmokeFrameAnim = null!;
    private ClipPlayer? _petSkillSpineDogFindCashKing;
    /// <summary>
    /// Null together with a false fail flag means that the reply is still awaited.
    /// </summary>
    private int? _kingIndex;
    private bool _isDogFindCashKingRequestFail;

    private IEnumerator ShowUseSkillView(float delay)
    {
        bool isOffered = PetMgr.Instance.Data.IsAnyUnlocked(PetIds.Dog, PetIds.Cat);
        if (isOffered)
            yield return Yielders.GetWaitForSeconds(delay);
        // Checked again after the wait, because the player may have chosen an island meanwhile;
        // the pet offer must not appear over a raid under way.
        if (_isSelected)
            yield break;
        _petUseSkillView.Node.SetActive(isOffered);
        if (isOffered)
            _petUseSkillView.Show(UIPetUseSkillViewType.Steal);
    }

    private PetData? TakePickedPet()
    {
        // Read before the view is hidden, so the pick does not depend on what Hide does to it.
        var pet = _petUseSkillView.CurSelPetData;
        if (_petUseSkillView.Node.ActiveSelf)
            _petUseSkillView.Hide();
        return pet;
    }

    private void OnUseDogSkill()
    {
        // _isSelected is the lock on choosing. Taking it here keeps a second tap from sending
        // another request, and ChooseWithoutDog releases it if this one fails.
        if (_isSelected)
            return;
        (_isSelected, _kingIndex, _isDogFindCashKingRequestFail) = (true, null, false);
        HideBubbles();
        // Request and animation run side by side. The reply only stores its outcome, and the dog
        // acts on it when its current "head" clip ends.
        StartRoutine(PetMgr.RequestFindCashKing(PetIds.Dog, (isFound, reply) =>
        {
            _isDogFindCashKingRequestFail = !isFound;
            if (!isFound)
                return;
            PetMgr.Instance.Data.GetPetData(PetIds.Dog)?.SetCurEnergy(JsonUtils.GetInt(reply, "currentEnergy"));
            // Clamped so that the reply can be used as a list index: with three islands, 5 becomes
            // 2 and -1 becomes 0.
            _kingIndex = Math.Clamp(JsonUtils.GetInt(reply, "ck"), 0, _islandNodeList.Count - 1);
        }));
        AudioPlayer.Play("Assets/Audio/Pet/PetDogInview");
        var dog = _petSkillSpineDogFindCashKing = _petSkillDogFindCashKing.Create<ClipPlayer>(_petSpineNode);
        dog.Skin = DogSkin;
        dog.OnComplete = OnDogFindCashKingAnimationCallback;
        RandDogFindCashKingSpinePos(dog);
    }

    /// <summary>From one of the lower corners, by chance.</summary>
    private static void RandDogFindCashKingSpinePos(ClipPlayer dog)
    {
        // Of the values 0 to 99, the upper fifty give the left corner and the rest the right. On
        // the left, side is -1, so the anchor is x = 0, the offset -380 and the dog is mirrored by
        // its negative X scale.
        float side = Random.Shared.Next(100) > 49 ? -1 : 1;
        var corner = new Vec2(side < 0 ? 0 : 1, 0);
        (dog.Node.AnchorMin, dog.Node.AnchorMax, dog.Node.AnchoredPosition, dog.Node.Scale) = (corner, corner, (380 * side, -100), (side, 1));
        dog.Play("head");
    }

    private void OnDogFindCashKingAnimationCallback(string track)
    {
        // The field is cleared when the dog is dismissed, so a late completion ends here.
        if (_petSkillSpineDogFindCashKing is not { } dog)
            return;
        if (track == "jump")
        {
            dog.Play("loop", loop: true);
            // "jump" is played only by PlayPetDogJumpToOrbelle, which needs a found king, so
            // _kingIndex has a value here. Input stays off until StartSteal is through.
            GameStateUtils.DisableInputUntil(StartSteal(_kingIndex!.Value, () => PlayTheft(dog)));
        }
        else if (track != "head")
        {
            return;
        }
        else if (_kingIndex is { } king)
        {
            PlayPetDogJumpToOrbelle(dog, king);
        }
        else if (_isDogFindCashKingRequestFail)
        {
            TopTip.Show(Language.GetText("Pet.Skill.Find.CashKing.Fail"));
            // The short delay lets this completion callback return before the dog that raised it
            // is destroyed.
            Later(.01f, ChooseWithoutDog);
        }
        else
        {
            // No answer yet: the dog looks in again after 1.4 seconds, perhaps from the other
            // corner, and its next completed "head" checks the fields anew. This repeats until the
            // reply comes.
            Later(1.4f, () => RandDogFindCashKingSpinePos(dog));
        }
    }

    private void ChooseWithoutDog()
    {
        // Undoes OnUseDogSkill: dog gone, lock released, then the pet offer and the bubbles
        // return. The lock must be open first, as ShowUseSkillView stops while it is set.
        _petSkillSpineDogFindCashKing?.Node.Destroy();
        (_petSkillSpineDogFindCashKing, _isSelected) = (null, false);
        StartRoutine(ShowUseSkillView(0));
        StartRoutine(ShowBubbles());
    }

    /// <summary>To the two islands on the left it comes from the left.</summary>
    private void PlayPetDogJumpToOrbelle(ClipPlayer dog, int king)
    {
        AudioPlayer.Play("Assets/Audio/Pet/PetDogFindCashking", .12f);
        dog.Play("jump");
        var node = dog.Node;
        var landing = node.Parent!.WorldToLocal(_islandNodeList[king].Position);
        // Islands 0 and 1 are approached from the left, island 2 from the right. With a canvas
        // 1200 wide the dog starts at x = -700 or 700, 100 beyond the edge.
        bool isRight = king == 2;
        float outside = Global.CanvasSize.X / 2 + 100;
        (node.AnchorMin, node.AnchorMax) = (Vec2.Half, Vec2.Half);
        node.Scale = (isRight ? .5f : -.5f, .5f);
        node.LocalPosition = (isRight ? outside : -outside, landing.Y);
        // landing is a local position, while the jump is reckoned from the anchored one. Adding
        // the difference converts it: anchored (-700, 50), local (-700, 40) and landing (-120, 40)
        // give a target of (-120, 50).
        node.JumpTo(node.AnchoredPosition + landing - node.LocalPosition, 80, 1, .4f);
    }

    private void PlayTheft(ClipPlayer dog)
    {
        var coins = _touFrameAnim.Node;
        coins.LocalPosition = coins.Parent!.WorldToLocal(dog.Node.Position) + (0, 20);
        coins.SetActive(true);
        _touFrameAnim.Play(() => coins.SetActive(false));
        HidePetDog();
    }

    private void HidePetDog()
    {
        // The node is captured before the field is cleared, so the shrinking dog can still be
        // destroyed at the end while further callbacks no longer see it.
        if (_petSkillSpineDogFindCashKing?.Node is { } dog)
            dog.ScaleTo(0, .12f).OnEnd(dog.Destroy);
        _petSkillSpineDogFindCashKing = null;
    }

    /// <summary>At half its size, however large the island is shown.</summary>
    private static Node AddEffectNode(Node container) => new("PetSkillEffectNode", container)
    {
        LocalPosition = (0, 20), Scale = (.5f / container.Scale.X, .5f / container.Scale.Y),
    };

    private void PlayPetDefenseStealIfNeed(Node container, Action callback)
    {
        var effect = AddEffectNode(container);
        var light = _prefCatDefLight.Create<ClipPlayer>(effect);
        AudioPlayer.Play("Assets/Audio/Pet/PetCatAppear");
        // The light's own clip sets the pace: its "go2" event brings the cat, and callback runs
        // 3.5 seconds after the cat's claw event.
        light.OnEvent = (name, _) =>
        {
            if (name == "go2")
                ShowCat(effect, "cat", callback);
        };
        light.Play("animation");
    }

    private ClipPlayer ShowCat(Node effect, string clip, Action? onClaw)
    {
        var cat = _prefCatDefAppear.Create<ClipPlayer>(effect);
        cat.Skin = CatSkin;
        // Clip events drive the show: "zhuazi" adds the claw and, if asked, schedules onClaw;
        // "smoge" lets the cat vanish in smoke.
        cat.OnEvent = (name, _) =>
        {
            if (name == "zhuazi")
            {
                _prefCatDef.Create<ClipPlayer>(effect).Play("animation");
                if (onClaw != null)
                    Later(3.5f, onClaw);
            }
            else if (name == "smoge")
            {
                Vanish(cat, effect);
            }
        };
        cat.Play(clip);
        return cat;
    }

    private void Vanish(ClipPlayer cat, Node effect)
    {
        // The cat goes shortly after the smoke starts, hidden by it. The effect node is the parent
        // of the smoke, so it has to last until the smoke has played.
        Later(.2f, cat.Node.Destroy);
        var smoke = _buildSmokeFrameAnim.Create<UIFrameAnimation>(effect);
        (smoke.Node.Scale, smoke.Node.LocalPosition) = (3, (0, 50));
        smoke.Play(() => Later(.1f, effect.Destroy));
    }

    private void PlayCatSkillAnimatIfNeed(Node container, Action callback)
    {
        AudioPlayer.PlayAt(AudioNames.PetCatRetake, container);
        // No onClaw here: the callback follows on a fixed 2.5 seconds instead of the claw event.
        // ShowCat has already started the clip, so scale and movement are applied while it plays.
        var cat = ShowCat(AddEffectNode(container), "cat2", null).Node;
        cat.Scale = .8f;
        cat.LocalMoveTo(0, .6f);
        Later(2.5f, callback);
    }
}
