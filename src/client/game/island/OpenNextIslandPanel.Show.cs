/*
 * Plays the ceremony for a finished island from the fireworks to the welcome text. PlayFirework
 * lights the trails, and the last explosion leads through OnFireworkSpineComplete to ShowIsland,
 * which presents the finished island. PlayOut clears that stage and FlyToMap brings in the map.
 * PlayMapArriveNewIsland then creates the new island and covers its arrival with a cloud, while
 * IslandMgr.NewIslandAppear takes over and calls back ShowWelcommeTextAnimator, which closes the
 * panel. Steps are tied by delays and animation callbacks, so a changed duration shifts what
 * overlaps.
 */
using System.Collections;

namespace Snoutkin.Client;

// The ceremony's motions.
public sealed partial class OpenNextIslandPanel
{
    /// <summary>
    /// Both are seconds: Frame is the unit for the delays in Trails, Step the length of one scaling
    /// in PopIn and PopOut.
    /// </summary>
    private const float Frame = .042f, Step = .18f;
    private const string Burst = "yanhua";

    /// <summary>
    /// The row's index also selects the child of _tails and of _fireworks, so a new row needs a
    /// child in each.
    /// </summary>
    private static readonly (Vec2 Start, Vec2 Control, Vec2 End, int Delay)[] Trails =
    [
        ((0, -600), (-213, 20), (-196, 152), 0),
        ((-100, -600), (-80, -100), (-24, 322), 11),
        ((100, -600), (80, -200), (211, 199), 7),
        ((30, -600), (-60, 100), (-142, 293), 9),
        ((-50, -600), (50, 120), (220, 310), 10),
        ((20, -600), (213, 16), (64, 165), 13),
    ];

    public IEnumerator PlayFirework()
    {
        yield return Yielders.GetWaitForSeconds(1.7f);
        for (int i = 0; i < Trails.Length; i++)
        {
            LightTrail(i);
            // LightTrail waits out the delay itself and then flies for 16 frames, so the next
            // trail is lit 4 frames before this one bursts.
            yield return Wait.Seconds((Trails[i].Delay + 12) * Frame);
        }
        // The last trail bursts 29 frames after it is lit. This wait ends 46 frames after the
        // lighting, so the tatter comes 17 frames, about .7 seconds, behind that burst.
        yield return Wait.Seconds((Trails[^1].Delay + 8) * Frame);
        _tatter.SetActive(true);
    }

    private void LightTrail(int i)
    {
        var (start, control, end, delay) = Trails[i];
        var tail = _tails.Children[i];
        tail.SetActive(true);
        tail.LocalPosition = start;
        Vec2[] way = [start, control, end];
        Tween.Sequence(Tween.Wait(delay * Frame), tail.Follow(way, 16 * Frame, Ease.InOutSine)).OnEnd(() =>
        {
            tail.SetActive(false);
            Explode(i, end);
        });
    }

    private void Explode(int i, Vec2 place)
    {
        var firework = _fireworks.Children[i];
        firework.LocalPosition = place;
        firework.SetActive(true);
        var player = firework.Get<ClipPlayer>()!;
        // Only the last explosion carries the ceremony on, and its callback is set before Play so
        // that the end can't be missed.
        if (i == Trails.Length - 1)
            player.OnComplete = _ => OnFireworkSpineComplete();
        player.Play(Burst);
    }

    private void OnFireworkSpineComplete() => Utils.DelayCall(() =>
    {
        // The panel may have been closed during the delay, and its nodes must not be touched then.
        if (!this.IsAlive())
            return;
        IslandMgr.Instance.StopOrbelleCompleteBuildingAnimat();
        ShowIsland();
    }, 1);

    private void ShowIsland()
    {
        ShowStage(_islandView);
        Jubilee.Show();
        _background.Play("in");
        PopIn(_islandBg, .1f, 0, 1.1f, .96f, 1);
        PopIn(_infoBg, .1f, 0, 1.1f, .96f, 1);
        // The star shows at .3 and has shrunk after one Step, at .48, which is just when its text
        // appears. The rank does the same at .39 and .57.
        PopIn(_starIcon, 2, .3f, .8f, 1.04f, 1);
        PopIn(_starText.Node, 1, .48f);
        PopIn(_rankIcon, 2, .39f, .8f, 1.04f, 1);
        PopIn(_rankText.Node, 1, .57f);
        PopIn(_islandNameBg, .1f, .12f, 1.15f, .96f, 1);
        PopIn(_likeBtn.Node, .1f, .12f, 1.1f, .96f, 1);
        PopIn(_nextBtn.Node, .1f, .48f, 1.1f, .96f, 1);
        _checkBtn.Node.SetActive(Global.IsCanShare());
        _checkBtn.SetCheckBtnStatus(!Global.IsGuest && PlatformSocialMgr.Instance.GetShareSwitchConfig(ShareType.FindIsland).IsDefaultSelect());
        StartRoutine(CreateIsland(_islandData));
    }

    private static void PopIn(Node node, float from, float delay, params float[] scales)
    {
        node.Scale = from;
        // A node with a delay stays hidden until its time, or it would be seen at its starting
        // scale. With no scales given it simply appears.
        node.SetActive(delay <= 0);
        Tween.Sequence([Tween.Wait(delay), Tween.Call(() => node.SetActive(true)), .. scales.Select(scale => node.ScaleTo(scale, Step, Ease.OutSine))]);
    }

    private static Tween PopOut(Node node, float delay, float end = .1f) =>
        Tween.Sequence(Tween.Wait(delay), node.ScaleTo(1.2f, Step), node.ScaleTo(end, Step)).OnEnd(() => node.SetActive(false));

    public IEnumerator CreateIsland(IslandData islandData)
    {
        // The finished island gets a loader of its own, because PreloadNewIslandAsset has the
        // manager's loader point to the next island.
        var loader = new IslandAssetHelper(islandData.IslandId);
        yield return loader.LoadIslandPrefab(null);
        yield return Yielders.GetWaitForSeconds(.36f);
        _island = IslandView.CreateIsland(loader, islandData, _islandNode);
        if (_island == null)
            yield break;
        _island.Node.Scale = .75f;
        _island.IslandAppearAnimat();
    }

    private void PlayOut()
    {
        _background.Play("out");
        AudioPlayer.Play("Assets/Audio/NextIsland/OpenNextLiveOrbelle");
        PopOut(_islandNameBg, 0);
        PopOut(_islandBg, .06f);
        PopOut(_nextBtn.Node, 0);
        PopOut(_islandNode, .12f);
        _infoBg.SetActive(false);
        _checkBtn.Node.SetActive(false);
        _likeBtn.Node.SetActive(false);
        // The island's node needs .12 + .36 = .48 seconds to go, so the map starts to come in just
        // before it is gone.
        Utils.DelayCall(FlyToMap, .4f);
    }

    private void FlyToMap()
    {
        if (!this.IsAlive())
            return;
        _particleTraceView.ShowLightUpMapIsland();
        _mapView?.PlayEnterAnimat(false);
        CoroutineProxy.Start(IslandMgr.Instance.PlayIslandToMap(null));
    }

    public IEnumerator PlayMapArriveNewIsland()
    {
        // The new island has to exist before the map's motion ends, since NewIslandAppear then
        // lets it grow.
        yield return IslandMgr.Instance.CreateNewIsland();
        yield return _mapView?.PlayOpenNewIsland();
        yield return Yielders.GetWaitForSeconds(.2f);
        _mapView?.PlayOpenNewIslandExit();
        OnNextIslandAppearAnimator();
    }

    private void OnNextIslandAppearAnimator()
    {
        ShowStage(_cloudView);
        var cloud = _cloud.Node;
        (_cloud.Alpha, cloud.Scale) = (0, .9f);
        Tween.Sequence(
            Tween.Together(cloud.Get<Group>()!.FadeTo(.6f, .24f), cloud.ScaleTo(1.04f, .24f)),
            cloud.Get<Group>()!.FadeTo(1, .03f)).OnEnd(() =>
            {
                _cloud.OnComplete = _ => cloud.SetActive(false);
                _cloud.Play("animation");
            });
        // Not waited for: the cloud is opaque after .24 + .03 = .27 seconds, and GrowIn keeps the
        // island hidden for .3, so it begins to grow behind the cloud.
        CoroutineProxy.Start(IslandMgr.Instance.NewIslandAppear());
    }

    public IEnumerator ShowWelcommeTextAnimator()
    {
        var text = _welcomeText.Node;
        text.Scale = .1f;
        text.SetActive(true);
        yield return Tween.Sequence(
            text.ScaleTo(1.1f, Step, Ease.OutSine), text.ScaleTo(.95f, Step, Ease.OutSine), text.ScaleTo(1, Step, Ease.OutSine),
            Tween.Wait(1),
            text.ScaleTo(1.1f, .15f), text.ScaleTo(.1f, .24f));
        // Reached after about 1.9 seconds of text; the reward follows only when the panel has been
        // told to close.
        CloseWithoutParam();
    }
}
