/*
 * Sends icons or coins from the middle of the screen to the counter on which a gain is shown.
 * Counters register by property name. PlayCollectEffect starts one DoPlayCollectEffect per reward,
 * which asks GetTarget for a visible counter, lets coins or icons fly there and then reports the
 * reward to RewardDataStageEventHandler. The target is looked up once per reward, so a counter
 * must be registered before its effect starts. PlayCoinParticleAnimation stands apart: it starts
 * at once, needs no counter and reports no reward.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Lets what the player gains fly to where it is counted. Every effect is a step for the caller to run.</summary>
public sealed partial class CommonAnimationHelper : MonoSingleton<CommonAnimationHelper>
{
    private const int MostIcons = 10;
    private const float IconScale = 0.7f, IconEndScale = 0.3f, ScatterWidth = 75, ScatterSeconds = 0.24f, FlySeconds = 0.72f;

    /// <summary>World units, a little above the middle of the screen.</summary>
    private static readonly Vec2 CollectStart = (0, 0.6f);

    private readonly Dictionary<string, Node> _defaultTargetDict = [];
    /// <summary>
    /// In order of registration, the newest last, which is why GetTarget searches from the end.
    /// </summary>
    private readonly Dictionary<string, List<Node>> _dynamicTargetDict = [];

    /// <summary>
    /// A new number from 0 up to but not including 1 at each reading, so two uses in one expression
    /// are independent.
    /// </summary>
    private static float Chance => Random.Shared.NextSingle();

    public void RegisterDefaultTarget(string propertyName, Node targetTrans) => _defaultTargetDict[propertyName] = targetTrans;

    public void RegisterDynamicTarget(string propertyName, Node targetTrans)
    {
        if (!_dynamicTargetDict.TryGetValue(propertyName, out var targets))
            _dynamicTargetDict[propertyName] = targets = [];
        // Registering again moves a counter to the end, so it is preferred from then on. Dead
        // nodes of this property are dropped on the same occasion.
        targets.RemoveAll(known => known == targetTrans || !known.IsAlive());
        targets.Add(targetTrans);
    }

    /// <summary>An open window's own counter goes before that of the window below it, and both before the main screen's.</summary>
    public Node? GetTarget(string propertyName) => _dynamicTargetDict.GetValueOrDefault(propertyName)?.FindLast(IsVisible)
        ?? (_defaultTargetDict.GetValueOrDefault(propertyName) is { } counter && IsVisible(counter) ? counter : null);

    private static bool IsVisible(Node target) => target.IsAlive() && target.IsActive;

    /// <summary>Everything flies at once; each thing is the player's when it arrives.</summary>
    /// <param name="onHit">For every icon that arrives; coins do not count.</param>
    public IEnumerator PlayCollectEffect(List<RewardItemData> rewardList, Action? onDone = null, Action? onHit = null)
    {
        // Each finished reward takes one off. An empty list starts at 0, so onDone follows without
        // any flight.
        int pending = rewardList.Count;
        foreach (var reward in rewardList.ToArray())
            StartRoutine(DoPlayCollectEffect(reward, () => pending--, onHit));
        yield return Wait.Until(() => pending <= 0);
        onDone?.Invoke();
    }

    public IEnumerator DoPlayCollectEffect(RewardItemData reward, Action? onDone = null, Action? onHit = null)
    {
        if (GetTarget(reward.PropertyName) is { } target)
            yield return reward.PropertyName == PropertyNames.Money ? CollectCoins(target) : CollectIcons(reward, target, onHit);
        // Both calls run even when nothing flew, for want of a counter or of an amount; otherwise
        // PlayCollectEffect would wait for this reward forever.
        RewardDataStageEventHandler.Instance.OnRewardDisplayDone(reward);
        onDone?.Invoke();
    }

    private static IEnumerator CollectCoins(Node target)
    {
        bool hasArrived = false;
        AudioPlayer.Play(AudioNames.MagicTreeMoneyReward);
        CoinParticleEffect.PlayEffect(new CoinParticleConfig
        {
            ContainerTrans = Global.Canvas.Top.Node, StartPosition = CollectStart, EndPosition = target.Position,
            EmitSpeed = 120, StartScale = 0.38f, EndScale = 0.43f, Gravity = -1000, YSpeedAdjust = -900, XMaxSpeed = 150,
            EmitAreaWidth = 80, EmitAreaHeight = 50, CollectDelay = 0.5f, CollectEaseType = Ease.InSine,
            Callback = (tag, effect) =>
            {
                // Each call makes the counter throb, but just the End tag removes the effect and
                // lets the routine go on.
                Throb(target);
                if (tag != CoinParticleEffect.End)
                    return;
                effect.Destroy();
                hasArrived = true;
            },
        });
        yield return Wait.Until(() => hasArrived);
    }

    /// <summary>The counter's coin swells as long as coins fall into it.</summary>
    internal static void Throb(Node counter)
    {
        // A swell lasts 0.2 s and further coins may land meanwhile. Above 1.05 the counter is
        // still swelling, so such a coin starts no second tween.
        if (!counter.IsAlive() || counter.Scale.X > 1.05f)
            return;
        Tween.Sequence(counter.ScaleTo(1.18f, 0.08f), counter.ScaleTo(1, 0.12f)).OnGone(() => counter.Scale = 1);
    }

    private static IEnumerator CollectIcons(RewardItemData reward, Node target, Action? onHit)
    {
        // Limited before the cast, so a huge amount cannot overflow. An amount of 3 sends 3 icons,
        // 250 sends 10; the last of ten leaves after 0.54 s and lands after about 1.5 s.
        int count = (int)Math.Min(reward.Num, MostIcons), arrived = 0;
        if (count <= 0)
            yield break;
        AudioPlayer.Play(AudioNames.WheelEnergyTransform);
        var sprite = PropertyUtils.GetPropertySprite(reward.PropertyName, reward.SubKey);
        for (int i = 0; i < count; i++)
            FlyIcon(sprite, i * 0.06f, target, OnArrived);
        yield return Wait.Until(() => arrived >= count);

        void OnArrived()
        {
            onHit?.Invoke();
            // Listeners hear of the first arrival alone and learn from count how many icons belong
            // to it.
            if (arrived++ == 0)
                EventCenter.Invoke(EventNames.PropertyFlyHitBegin, new PropertyFlyHitParam(reward.PropertyName, target, count));
        }
    }

    /// <summary>Jumps aside, draws back, and shoots into the counter, turning all the way.</summary>
    /// <param name="layer">Above everything without one.</param>
    /// <param name="start">In the world; without it the usual place.</param>
    internal static void FlyIcon(Sprite? sprite, float delay, Node target, Action onArrived, Node? layer = null, Vec2? start = null)
    {
        var icon = new Node("PropertyNode", layer ?? Global.Canvas.Top.Node) { Scale = IconScale, Position = start ?? CollectStart };
        // Hidden until its delay is over, or the waiting icons would lie at the start in a heap.
        icon.SetActive(false);
        var image = icon.Add<Image>();
        (image.Sprite, image.RaycastTarget) = (sprite, false);
        image.SetNativeSize();
        // Taken once, in the parent's space, because Approach sets LocalPosition. A counter that
        // moves afterwards is not followed.
        var end = icon.Parent!.WorldToLocal(target.Position);
        // Up to 90 degrees either way: one draw picks the side, the other the size.
        float turn = (Chance > 0.5f ? 90 : -90) * Chance;
        // Filled when the approach starts, since the random scatter decides where that is.
        Vec2 from = default;
        Tween.Sequence(
            Tween.Wait(delay),
            Tween.Call(() => icon.SetActive(true)),
            Tween.Together(
                icon.RotateBy(turn, ScatterSeconds + FlySeconds),
                Tween.Sequence(
                    icon.MoveBy(((2 * Chance - 1) * ScatterWidth, (2 * Chance - 1) * ScatterWidth), ScatterSeconds),
                    Tween.Value(0, 1, FlySeconds, Approach, Ease.InBack, icon).OnStart(() => from = icon.LocalPosition))))
            .OnGone(() =>
            {
                icon.Destroy();
                onArrived();
            });

        void Approach(float t)
        {
            // Ease.InBack gives negative values first; they pass unchanged, so the icon draws back
            // and grows a little. Above 0 the curve runs ahead: t = 0.5 gives 0.75 of the way and
            // a scale of 0.7 - 0.4 * 0.75 = 0.4. Both branches meet at 0.
            float way = t < 0 ? t : t * (2 - t);
            icon.LocalPosition = Vec2.Lerp(from, end, way);
            icon.Scale = IconScale + (IconEndScale - IconScale) * way;
        }
    }

    /// <summary>Scatters coins over the popup, the more the larger the amount.</summary>
    /// <param name="startPos">In the popup layer.</param>
    public void PlayCoinParticleAnimation(int rewardValue, Vec2 startPos, Action? callback) =>
        CoinParticleEffect.PlayEffect(GetConfigData(rewardValue, Global.Canvas.Popup.Node.LocalToWorld(startPos), (tag, effect) =>
        {
            if (tag != CoinParticleEffect.End)
                return;
            effect.Destroy();
            callback?.Invoke();
        }));

    public static CoinParticleConfig GetConfigData(int rewardValue, Vec2 startPosition, Action<string, Node>? callback)
    {
        // Full hundred thousands count: 250,000 gives 2 * 50 + 7 = 107 coins, and from 1,400,000
        // on the limit of 700 holds. It matters in the last case alone, where most and least are
        // equal and the number is thus fixed.
        int many = (int)Math.Min(700, rewardValue / 100_000L * 50 + 7);
        // An amount on a border belongs to the higher step: 5,000 gives 10 to 18 coins, not 7 to
        // 12.
        var (most, least, width) = rewardValue switch
        {
            < 5_000 => (12, 7, 200),
            < 15_000 => (18, 10, 250),
            < 25_000 => (23, 15, 250),
            < 50_000 => (28, 18, 280),
            < 100_000 => (35, 28, 280),
            _ => (many, many, 280),
        };
        return new CoinParticleConfig
        {
            StartPosition = startPosition, MaxCoinNum = most, MinCoinNum = least, XMaxSpeed = width,
            Gravity = -3000, EmitSpeed = 600, StartScale = 0.3f, EndScale = 1, YSpeedAdjust = 200, BubbleEffectVisible = true, Callback = callback,
        };
    }
}
