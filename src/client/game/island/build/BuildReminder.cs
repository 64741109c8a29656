namespace Snoutkin.Client;

/// <summary>A hammer over the small island beside the wheel, as soon as the coins are enough for the next building.</summary>
public sealed class BuildReminder : Component
{
    private const float SmallIsland = .5f, HopHeight = 9, HopSeconds = .45f;
    private static readonly Vec2 Place = new(48, -40);

    [Child("Sign")] private Node _sign = null!;
    private bool _canBuild;

    protected override void Awake()
    {
        _sign.SetActive(false);
        this.Hear(EventNames.MoneyChanged, Look);
        this.Hear(EventNames.IslandDataUpdateEvent, Look);
        this.Hear(EventNames.OpenNextOrbelleEvent, Look);
        Look(null);
        Tween.Sequence(_sign.MoveYTo(HopHeight, HopSeconds, Ease.OutSine), _sign.MoveYTo(0, HopSeconds, Ease.InSine), Tween.Wait(1.4f)).Loop();
    }

    private void Look(object? _) => _canBuild = IslandMgr.Instance.CanPayNext(Global.UserData.Money.ValueOnShow);

    protected override void LateUpdate()
    {
        var island = IslandMgr.Instance.GetCurrentIsland()?.Node;
        bool isShown = _canBuild && !IslandMgr.Instance.IsAcrossIsland && island is { Scale.X: > .1f and < SmallIsland } && island.Get<Group>() is not { Alpha: < 1 }
            && GameSceneController.Instance.CurrentSceneType == GameSceneType.Wheel && NoviceGuideMgr.Instance.IsFingerEnable();
        if (_sign.ActiveSelf != isShown)
            _sign.SetActive(isShown);
        if (isShown)
            Node.LocalPosition = island!.LocalPosition + Place;
    }
}
