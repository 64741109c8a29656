/*
 * Plays one cannon shot from aiming to turning back. BombIsland waits until the cannon is ready,
 * turns the barrel and loads the shell, then lets it climb and come down on the building or bounce
 * off a shield. The shell hangs on the turret, so its flight is reckoned in the turned barrel's
 * units. Hit event and coins run on timers of their own beside the flight, so a change to one
 * duration means checking the others.
 */
using System.Collections;

namespace Snoutkin.Client;

// The shot. Places are in the turning barrel's own units: the target lies straight ahead of it.
public sealed partial class AttackCannon
{
    private const float AboveTarget = 400, Tick = .03f, Gone = -400;

    /// <param name="targetPosition">In the world.</param>
    public IEnumerator BombIsland(AttackResultData resultData, Vec2 targetPosition)
    {
        _attackResultData = resultData;
        yield return Wait.Until(() => _isReady);
        yield return RotateCannonAndShoot(targetPosition);
    }

    private IEnumerator RotateCannonAndShoot(Vec2 targetPosition)
    {
        var way = _turret.Parent!.WorldToLocal(targetPosition) - _turret.LocalPosition;
        // The angle is measured from straight up, so X / Y and not Y / X: a target at (100, 100)
        // gives 45 degrees and a turn to -45. It holds for targets above the turret, where Y is
        // greater than 0.
        float radian = MathF.Atan(way.X / way.Y);
        AudioPlayer.Play(AudioNames.AttackCannonIn);
        yield return _turret.RotateTo(-radian * 180 / MathF.PI, .4f);
        yield return Yielders.GetWaitForSeconds(.2f);

        LoadShell();
        // Converted after the turn, since the same world position has other local coordinates
        // before it and the shell would fly off the barrel's line.
        var bombPos = _turret.WorldToLocal(targetPosition);
        AudioPlayer.Play(AudioNames.AttackCannonShoot);
        AudioPlayer.Play(AudioNames.AttackBombFlying);
        _spine.Play("5");
        // The flight lands about 1.55 seconds after this (.5 + .6 + .45), so the coins burst just
        // before the shell is down.
        Utils.DelayCall(() => CoinParticleAnimat(radian, targetPosition), 1.5f);
        // A penetrating shot also meets a shield, so it takes the same path as a blocked one.
        yield return _attackResultData!.IsBlocked || _attackResultData.IsPenetrate ? BombShield(bombPos, radian) : BombIslandPart(bombPos);
    }

    private void LoadShell()
    {
        var shell = _shell.Node;
        _shell.SetupPose();
        // The shell must be the turret's child before its place is set, as ShellInBarrel is a
        // distance along the barrel.
        shell.SetParent(_turret);
        shell.SetAsFirstSibling();
        (shell.LocalPosition, shell.Scale) = ((0, ShellInBarrel), 1);
        // Set anew for each shot, because a bounce leaves the other sprite on the shell; the
        // native size follows the sprite and so comes after it.
        _shellImage.Sprite = GlobalAssets.GetSprite(Global.Assets.IslandEffect, "AttackShellShoot1");
        _shellImage.SetNativeSize();
    }

    private IEnumerator ShotsFly(Vec2 bombPos)
    {
        yield return Yielders.GetWaitForSeconds(.5f);
        var shell = _shell.Node;
        yield return Tween.Together(shell.LocalMoveTo(bombPos + (0, AboveTarget), .6f, Ease.OutSine), shell.ScaleTo(.7f, .6f, Ease.OutSine));
        _shell.Play("CannonShellShoot");
    }

    private IEnumerator BombIslandPart(Vec2 bombPos)
    {
        yield return ShotsFly(bombPos);
        // Listeners hear of the hit .1 seconds before the .45 second fall ends.
        Utils.DelayCall(TellHit, .35f);
        var shell = _shell.Node;
        yield return Tween.Together(shell.LocalMoveTo(bombPos, .45f, Ease.InSine), shell.ScaleTo(.7f, .45f, Ease.InSine));
        shell.SetActive(false);
        yield return Yielders.GetWaitForSeconds(.2f);
        yield return TurnBack();
    }

    private IEnumerator BombShield(Vec2 bombPos, float radian)
    {
        yield return ShotsFly(bombPos);
        // With a mini shield the hit is told without delay, as the fall begins; otherwise as for
        // an unshielded shot.
        Utils.DelayCall(TellHit, _attackResultData!.HasMiniShield ? 0 : .35f);
        var shell = _shell.Node;
        yield return Tween.Together(
            shell.LocalMoveTo((shell.LocalPosition.X, bombPos.Y + 40), .45f, Ease.InSine), shell.ScaleTo(.4f, .45f, Ease.InSine));
        // Sideways speed follows the side the barrel leans to; a target straight ahead has radian
        // 0 and gets -8.
        BounceOff(radian > 0 ? 8 : -8);
        yield return Yielders.GetWaitForSeconds(1);
        yield return TurnBack();
    }

    private void BounceOff(float speedX)
    {
        var shell = _shell.Node;
        var speed = new Vec2(speedX, 12);
        // A shell that is thrown back burns no more.
        _shell.SetupPose();
        _shellImage.Sprite = GlobalAssets.GetSprite(Global.Assets.IslandEffect, "AttackShellShow1");
        _shellImage.SetNativeSize();
        Tween bounce = null!;
        bounce = Tween.Sequence(Tween.Wait(Tick), Tween.Call(() =>
        {
            // Moves first, then slows: the steps upward are 12, 10, 8 and so on, so the shell
            // rises 42 units in six ticks before it falls.
            shell.LocalPosition += speed;
            speed -= (0, 2);
            if (shell.LocalPosition.Y > Gone)
                return;
            // The loop has no end of its own and must be stopped once the shell has dropped to
            // Gone.
            bounce.Kill();
            shell.SetActive(false);
        })).Loop().Of(shell);
    }

    private Tween TurnBack()
    {
        AudioPlayer.Play(AudioNames.AttackCannonOut);
        return _turret.RotateTo(0, .4f);
    }

    private void TellHit()
    {
        // Called after a delay, when the cannon may already be gone.
        if (this.IsAlive())
            EventCenter.Invoke(EventNames.AttackShellHitTarget, _attackResultData);
    }

    private void CoinParticleAnimat(float radian, Vec2 targetPosition)
    {
        if (!this.IsAlive())
            return;
        CoinParticleEffect.PlayEffect(new CoinParticleConfig
        {
            MaxCoinNum = 40, MinCoinNum = 10, EmitSpeed = 200, StartScale = .2f, EndScale = 1.5f, EmitDegree = -radian * 180 / MathF.PI,
            StartPosition = targetPosition, ContainerTrans = Node.Parent,
            Callback = static (tag, coins) =>
            {
                if (tag == CoinParticleEffect.End)
                    coins.Destroy();
            },
        });
    }
}
