/*
 * Shows a hopping sign beside the shrunken island while the next building can be paid for. Look
 * asks about the money every half second, while LateUpdate checks the scene and the island each
 * frame, so the sign follows the island without lag.
 */
namespace Snoutkin.Client;

/// <summary>A hammer over the small island beside the wheel, as soon as the coins are enough for the next building.</summary>
public sealed class BuildReminder : Component
{
    private const float SmallIsland = .5f, HopHeight = 9, HopSeconds = .45f, LookEvery = .5f;
    private static readonly Vec2 Place = new(48, -54);

    [Child("Sign")] private Node _sign = null!;
    private bool _canBuild;
    private double _nextLook;

    protected override void Awake()
    {
        _sign.SetActive(false);
        // One round lasts .45 + .45 + 1.4 = 2.3 seconds. It moves the child, so it does not clash
        // with the position LateUpdate gives the parent.
        Tween.Sequence(_sign.MoveYTo(HopHeight, HopSeconds, Ease.OutSine), _sign.MoveYTo(0, HopSeconds, Ease.InSine), Tween.Wait(1.4f)).Loop();
    }

    /// <summary>Coins, prices, discounts and the island itself all change it.</summary>
    private void Look(IslandMgr islands)
    {
        _nextLook = GameTime.Now + LookEvery;
        _canBuild = islands.CanPayNext(Global.UserData.Money.ValueOnShow);
    }

    protected override void LateUpdate()
    {
        if (Global.GameStatus != GameStatus.Playing || IslandMgr.Instance is not { } islands)
            return;
        if (GameTime.Now >= _nextLook)
            Look(islands);
        var island = islands.GetCurrentIsland()?.Node;
        // The island must be scaled between .1 and .5, both excluded, and not be faded. One
        // without a Group passes, since null does not match the pattern.
        bool isShown = _canBuild && !islands.IsAcrossIsland && island is { Scale.X: > .1f and < SmallIsland } && island.Get<Group>() is not { Alpha: < 1 }
            && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && NoviceGuideMgr.Instance.IsFingerEnable();
        if (_sign.ActiveSelf != isShown)
            _sign.SetActive(isShown);
        if (isShown)
            Node.LocalPosition = island!.LocalPosition + Place;
    }
}
