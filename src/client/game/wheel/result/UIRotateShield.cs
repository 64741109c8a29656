/*
 * Flies the won shields one after another to their places on the main screen and then reports
 * back. PlayAnimat notes how many shields are shown and how many fit, and PlayAll starts one
 * PlayShieldAnimat per flying shield, each a little later than the one before. When all flights
 * are over, Finish resumes the energy and shield values, shows energy for the surplus, calls back
 * and closes the window.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shields that the wheel gave: they fly into their places on the main screen, and turn into energy where all are taken.</summary>
public sealed class UIRotateShield : UIWin
{
    private const float ShieldDistance = 110;

    [Child("Container")] private Node _containerTrans = null!;
    [Child("Container/Shield")] private Template _shieldTemplate = null!;
    [Child("Caption/Text")] private Node textImg = null!;
    private Action? _callback;

    protected override void OnAwake()
    {
        base.OnAwake();
        textImg.SetActive(false);
    }

    /// <param name="mutiple">How many were won.</param>
    /// <param name="callback">Called once, when the last one has arrived.</param>
    public void PlayAnimat(int mutiple, Action? callback)
    {
        _callback = callback;
        _containerTrans.DestroyChildren(now: true);
        AudioPlayer.Play(AudioNames.RotateShiledStart);
        // Read before anything flies, since Finish resumes the value; places and surplus are
        // worked out from this one reading.
        long shown = Global.UserData.Shield.ValueOnShow;
        int max = Global.UserData.MaxShieldCount;
        StartRoutine(PlayAll(mutiple, shown, max));
        AudioPlayer.Play(shown < max ? AudioNames.RotateShiledGot : AudioNames.RotateShiledFull, 1.3f);
    }

    private IEnumerator PlayAll(int mutiple, long shown, int max)
    {
        var positions = UIMainMgr.Instance.GetShieldSlotPositions();
        var flights = new List<Routine>();
        // At most max shields fly, but the surplus counts all of those won. With 2 shown, room for
        // 3 and 3 won, the first takes the last place, the other two find it full, and 2 + 3 - 3 =
        // 2 are left over.
        int count = Math.Min(max, mutiple);
        for (int i = 0; i < count; i++)
        {
            int slot = (int)Math.Min(shown + i, max - 1);
            // Too few positions send the rest to the last one; none at all sends the shields to a
            // fixed point of the window.
            var end = positions.Length > 0 ? positions[Math.Min(slot, positions.Length - 1)] : Node.LocalToWorld((0, 400));
            // Centres the row: three shields start at -110, 0 and 110.
            float start = (i - (count - 1) * 0.5f) * ShieldDistance;
            flights.Add(StartRoutine(PlayShieldAnimat((start, 0), end, shown + i >= max, i * 0.12f)));
        }
        // The flights run side by side, so waiting for them in turn lasts as long as the longest.
        foreach (var flight in flights)
            yield return flight;
        Finish(shown + mutiple - max);
    }

    private IEnumerator PlayShieldAnimat(Vec2 startPlace, Vec2 endPosition, bool isFull, float delay)
    {
        Node? mask = Global.IsNoviceGuide() ? ShowCaption() : null;
        try
        {
            var shield = _shieldTemplate.Create(_containerTrans);
            var (player, group) = (shield.Get<ClipPlayer>()!, shield.GetOrAdd<Group>());
            (group.Alpha, shield.LocalPosition) = (0, startPlace);
            yield return WearSkin(shield);
            yield return Wait.Seconds(delay);
            yield return ResultClips.PlayUnseenFirst(player, group, "out");
            player.Play("fly", loop: true);
            yield return Yielders.GetWaitForSeconds(1);
            textImg.SetActive(false);
            mask?.Destroy();
            yield return Tween.Together(shield.ScaleTo(0.2f, 0.3f, Ease.InSine), shield.WorldMoveTo(endPosition, 0.3f, Ease.InSine));
            // A shield that found a free place stays there; the others turn into energy.
            if (!isFull)
                yield break;
            player.Play("return_energy");
            yield return null;
            shield.Scale = 1;
            yield return ResultClips.UntilOver(player, "return_energy");
            shield.SetActive(false);
        }
        finally
        {
            mask?.Destroy();
        }
    }

    /// <summary>Without a skin the template's own shield flies, and while it is being fetched: no spin waits for a picture.</summary>
    private static IEnumerator WearSkin(Node shield)
    {
        if (ShieldSkinMgr.Instance?.Data?.CurrentWearSkin is not { } skin || ShieldSkinMgr.IsOnTheWay(skin.ID))
            yield break;
        var player = shield.Get<ClipPlayer>()!;
        // A null from the loader keeps what the template has.
        yield return ShieldSkinMgr.Instance.GetRotateSkeletonAsset(skin.ID, data => player.Data = data ?? player.Data);
        yield return ShieldSkinMgr.Instance.GetRotateSkeletonMaterial(skin.ID, pictures => player.Sheet = pictures ?? player.Sheet);
    }

    private Node ShowCaption()
    {
        var place = textImg.Parent!;
        var mask = UIManager.Instance.ShowBlackMask(place.Size).Node;
        mask.SetParent(place);
        mask.SiblingIndex = textImg.SiblingIndex;
        textImg.SetActive(true);
        Tween.Sequence(textImg.ScaleTo(0.9f, 0.3f), textImg.ScaleTo(1, 0.3f));
        return mask;
    }

    private void Finish(long surplus)
    {
        Global.UserData.Energy.ResumeValue();
        Global.UserData.Shield.ResumeValue();
        if (surplus > 0)
            EnergyChangeAnimat.Show(surplus, 0);
        var callback = _callback;
        // Cleared before the call, so a callback that starts PlayAnimat again does not lose the
        // one it passes.
        _callback = null;
        callback?.Invoke();
        CloseWithoutParam();
    }
}
