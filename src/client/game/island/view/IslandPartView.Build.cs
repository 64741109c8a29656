/*
 * Runs the building site on one island part. StartBuild shrinks the picture and starts a routine
 * that loads four effect templates; then looping sequences throw stones, blow smoke and make a
 * tool hop, with their nodes under _mark. StopBuild ends the routine and the loops, brings the
 * picture back through SetPartView and sets a timer that unloads the templates. A new build within
 * that time stops the timer and uses the loaded templates again.
 */
using System.Collections;

namespace Snoutkin.Client;

// Stones, smoke and a hopping tool, while the server is asked.
public sealed partial class IslandPartView
{
    /// <summary>
    /// The first four are indexes into EffectPaths and must keep its order. StoneKinds is no index
    /// but the number of sprites the stones go through.
    /// </summary>
    private const int SmokeEffect = 0, HammerEffect = 1, SpannerEffect = 2, StoneEffect = 3, StoneKinds = 4;
    private const float KeepEffectsFor = 15;

    private static readonly List<string> EffectPaths =
    [
        "Assets/IslandBuild/BuildeffectSmoke",
        "Assets/IslandBuild/BuildeffectHammer",
        "Assets/IslandBuild/BuildeffectSpanner",
        "Assets/IslandBuild/BuildeffectStone",
    ];

    private GameAssetRequest? _effectRequest;
    private Routine? _unloadEffectDelay, _effectStep;
    private Node? _toolGo;
    private Tween? _buildSequence, _stoneSequence, _smokeSequence;
    private int _stoneIndex;

    public void StartBuild(bool isRepair)
    {
        // The damage smoke hangs under the mark too and goes with the rest. SetPartView tests
        // IsAlive, so it makes new smoke if the part is still broken afterwards.
        _mark.DestroyChildren(now: true);
        if (_partData?.IsUnbuilt == true)
            _image.Node.Scale = Vec2.Zero;
        else
            _image.Node.ScaleTo(Vec2.Zero, .3f);
        // StopBuild needs this handle: it can then stop a routine that is still loading, so that
        // no effects begin after the build has ended.
        _effectStep?.Stop();
        _effectStep = StartRoutine(PlayBuildEffect(isRepair));
    }

    public IEnumerator PlayBuildEffect(bool isRepair)
    {
        // The timer of an earlier build would otherwise unload the templates in the middle of this
        // one.
        Utils.StopDelayCall(_unloadEffectDelay);
        _unloadEffectDelay = null;
        _effectRequest ??= GameAssetsManager.LoadAsset<Template>(EffectPaths);
        yield return Wait.Until(_effectRequest.IsLoadComplete);
        PlayStoneAnimat();
        PlaySmokeAnimat();
        PlayToolsAnimat(isRepair);
    }

    private Template? Effect(int index) => _effectRequest?.GetAsset(index) as Template;

    /// <summary>
    /// The action comes before the wait, so the first stone or puff appears at once and not after
    /// the first pause.
    /// </summary>
    private Tween Every(float seconds, Action action) => Tween.Sequence(Tween.Call(action), Tween.Wait(seconds)).Loop().Of(this);

    private void PlayStoneAnimat() => _stoneSequence ??= Every(.2f, ThrowStone);

    private void ThrowStone()
    {
        // Goes 1, 2, 3, 0 and round again, and carries on from the last value in the next build.
        _stoneIndex = (_stoneIndex + 1) % StoneKinds;
        if (Effect(StoneEffect)?.Create(_mark) is not { } stone)
            return;
        stone.SetAsFirstSibling();
        // Without a sprite the stone goes at once, since the callback that would remove it later
        // is never set.
        if (stone.Get<IslandBuildEffect>() is not { } effect || effect.GetSprites().ElementAtOrDefault(_stoneIndex) is not { } sprite)
        {
            stone.Destroy();
            return;
        }
        if (stone.Get<Image>() is { } image)
        {
            image.Sprite = sprite;
            image.SetNativeSize();
        }
        // Odd stones fly left, even ones right. The upward speed falls from 12 by .75 a call, so
        // after 16 calls it is 0 and the stone is 102 above its start; then it drops until it is a
        // canvas height below. Every stone captures its own velocity.
        var velocity = new Vec2(_stoneIndex % 2 == 1 ? -12 : 12, 12);
        effect.SetUpdateCallback(() =>
        {
            stone.LocalPosition += velocity;
            velocity -= (0, .75f);
            if (stone.LocalPosition.Y < -Global.CanvasSize.Y)
                stone.Destroy();
        });
    }

    private void PlaySmokeAnimat() => _smokeSequence ??= Every(.25f, BlowSmoke);

    private void BlowSmoke()
    {
        if (Effect(SmokeEffect)?.Create(_mark) is not { } smoke)
            return;
        smoke.SiblingIndex = 1;
        smoke.Scale = 1.5f;
        smoke.LocalPosition = Somewhere(30);
        // Each puff removes itself when its effect raises an event, so no list of puffs is kept.
        smoke.Get<IslandBuildEffect>()?.SetEventCallbcak(_ => smoke.Destroy());
    }

    /// <summary>
    /// Each axis is drawn separately: a random .75 with a limit of 30 gives (1.5 - 1) * 30 = 15.
    /// </summary>
    private static Vec2 Somewhere(float within) =>
        new((2 * IslandAnimatMaker.GetRandom() - 1) * within, (2 * IslandAnimatMaker.GetRandom() - 1) * within);

    private void PlayToolsAnimat(bool isRepair)
    {
        // A living tool also means that its sequence is running, so a second call adds neither.
        if (_toolGo.IsAlive() || Effect(isRepair ? SpannerEffect : HammerEffect)?.Create(_mark) is not { } tool)
            return;
        _toolGo = tool;
        tool.LocalPosition = new Vec2(IslandAnimatMaker.GetRandom() * 10 - 40, IslandAnimatMaker.GetRandom() * 10 - 40);
        _buildSequence = Tween.Sequence(Tween.Wait(.6f), Tween.Call(() => HopTool(tool))).Loop().Of(this);
    }

    private static void HopTool(Node tool)
    {
        tool.LocalPosition = Somewhere(40);
        // Mirrored when it is right of the centre.
        tool.Scale = new Vec2(tool.LocalPosition.X > 0 ? -1 : 1, 1);
    }

    public void StopBuild(bool isSuccess, bool isRepair)
    {
        _effectStep?.Stop();
        StopEffects();
        // The data decides what is shown. The picture grows back only in the callback, that is,
        // once it has been loaded and still fits the part.
        if (_partData is { IsStanding: true })
            StartRoutine(SetPartView(() => _image.Node.ScaleTo(Vec2.One, .5f, Ease.OutBack)));
        else
            ShowNothing();
        // Levels 2 to 5 have their own sound; any other level, or no data, takes number 1.
        AudioPlayer.PlayAt("Assets/Audio/IslandBuild/IslandBuildDone" + (_partData?.Lv is >= 2 and <= 5 and var level ? level : 1), Node);
        _unloadEffectDelay ??= Utils.DelayCall(UnloadEffects, KeepEffectsFor);
    }

    /// <summary>Ready for whatever stands here next, also when it is not built but sent by the server.</summary>
    private void ShowNothing()
    {
        StartRoutine(SetPartView(null));
        // SetPartView has hidden the picture. The size is restored all the same, or the next
        // picture would be shown at the zero scale that StartBuild left.
        _image.Node.Scale = Vec2.One;
    }

    /// <summary>
    /// Stones and smoke already in the air are left to end by themselves. The fields must become
    /// null, because the Play methods start a loop only when its field is empty.
    /// </summary>
    private void StopEffects()
    {
        _buildSequence?.Kill();
        _stoneSequence?.Kill();
        _smokeSequence?.Kill();
        _buildSequence = _stoneSequence = _smokeSequence = null;
        _toolGo?.Destroy();
        _toolGo = null;
    }

    private void UnloadEffects()
    {
        _effectRequest?.Unload();
        // Empty again, so that the next build loads anew.
        _effectRequest = null;
        _unloadEffectDelay = null;
    }

    protected override void OnDestroy()
    {
        // The timer must not fire for a view that is gone, so it is stopped and its work done now.
        Utils.StopDelayCall(_unloadEffectDelay);
        UnloadEffects();
    }
}
