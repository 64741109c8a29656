/*
 * Starts and ends building sites on the island and plays its celebrations. StartBuild and
 * StopBuild hand the work to the part's view and count the running sites, which share one looping
 * sound. FinishBuild ends a site and then, by result, raises guide events, plays effects or offers
 * the repair button again. Further methods let the island pop up, make its parts hop, with the
 * tweens kept in _sequence, and light fireworks from a template that is loaded once.
 */
using System.Collections;

namespace Snoutkin.Client;

// Building sites, and how a finished island celebrates.
public sealed partial class IslandView
{
    /// <summary>
    /// May not exceed the number of delays below, which are seconds from the start of the show.
    /// </summary>
    private const int FireworkCount = 8;
    private static readonly float[] FireworkDelays = [0, 1, 1.9f, 2.8f, 4, 5.1f, 6.7f, 8.9f];

    /// <summary>When each part pops up after the ground, by its type.</summary>
    private static readonly float[] AppearDelays = [.24f, .3f, .12f, .06f, .18f];

    private readonly List<Tween> _sequence = [];
    private Template? _fireworkPrefab;
    private GameAssetRequest? _fireworkRequest;
    private Routine? _loadFrieworkCor;
    /// <summary>
    /// An id of 0 means that no loop is playing; the other field counts the sites that are running.
    /// </summary>
    private int _buildAudioId, _buildAudioRef;

    /// <summary>All building sites of an island share one sound.</summary>
    public void StartBuild(IslandPartData part, bool isRepair)
    {
        _buildAudioRef++;
        if (_buildAudioId == 0)
            _buildAudioId = AudioPlayer.Play("Assets/Audio/IslandBuild/IslandBuildLoop", loop: true);
        PartView(part.Type).StartBuild(isRepair);
        // Keeps the part from being tapped again during the build. FinishBuild shows the button
        // again only if the part is still broken or destroyed.
        PartButton(part.Type).Node.SetActive(false);
    }

    public void StopBuild(IslandPartData part, bool isSuccess, bool isRepair)
    {
        PartView(part.Type).StopBuild(isSuccess, isRepair);
        // With two sites the first stop leaves 1 and the sound goes on; the second reaches 0 and
        // ends it. A stop without a counted start leaves the count at 0.
        if (_buildAudioRef == 0 || --_buildAudioRef > 0)
            return;
        AudioPlayer.StopAudio(_buildAudioId);
        _buildAudioId = 0;
    }

    /// <param name="isComplete">The part has reached its top level.</param>
    public void FinishBuild(IslandPartData part, bool isSuccess, bool isRepair, bool isComplete)
    {
        // The site has to be cleared first, as the effects below play on the same part.
        StopBuild(part, isSuccess, isRepair);
        if (isComplete)
            Utils.DelayCall(OnPartComplete, .5f);
        // A failed request takes neither branch, but the part may still get its button back below.
        if (isSuccess && isRepair)
        {
            GuideMgr.Instance.InvokeEvent(GuideEvent.RepairComplete);
        }
        else if (isSuccess)
        {
            _islandAnimatMaker.PlayStartEffect(PartView(part.Type));
            Utils.DelayCall(static () => GuideMgr.Instance.InvokeEvent(GuideEvent.BuildComplete), 2);
        }
        // Beside the wheel the island has no buttons.
        if ((part.IsBroken || part.IsDestroyed) && GameSceneController.Instance.CurrentSceneType != GameSceneType.Wheel)
            ShowRepairButton(part);
    }

    private void OnPartComplete()
    {
        // The island can be destroyed in the half second before this is called.
        if (!this.IsAlive())
            return;
        _islandAnimatMaker.PlayPartBuildCompleteAnimat();
        StartRoutine(CheckAtRest());
    }

    /// <summary>The ceremony is a change of the view too. Who has left meanwhile is celebrated at the next visit.</summary>
    private static IEnumerator CheckAtRest()
    {
        yield return Wait.Until(static () => !IsVisited || PhysicalBtnBack.IsViewFree);
        // The wait also ends when the player leaves, so the visit has to be tested once more.
        if (IsVisited)
            IslandMgr.Instance.CheckIsComplete();
    }

    private static bool IsVisited => GameSceneController.Instance is { CurrentSceneType: GameSceneType.Island } scene && scene.IsInTransitioning();

    public void IslandAppearAnimat()
    {
        PopUp(_mainZone, 0);
        // The list follows the order of the enum, and so must the delays; a sixth part would need
        // a sixth delay.
        for (int i = 0; i < _islandPartList.Count; i++)
            PopUp(_islandPartList[i].Node, AppearDelays[i]);
    }

    private static void PopUp(Node node, float delay)
    {
        // Set before the delay, so that the node waits small instead of standing there at full
        // size. It then swells past 1, dips below and settles within .45 seconds.
        node.Scale = .1f;
        Tween.Sequence(node.ScaleTo(1.1f, .15f, Ease.OutSine), node.ScaleTo(.96f, .15f), node.ScaleTo(1, .15f)).After(delay);
    }

    /// <summary>All parts hop until they are stopped, each in its own time.</summary>
    public void OrbelleCompleteBuildingAniamat()
    {
        // Two hops on one picture would pull against each other, and a place read in the middle of
        // a hop would be taken for the resting place below.
        StopOrbelleCompleteBuildingAnimat();
        foreach (var part in _islandPartList)
        {
            var picture = part.GetImage().Node;
            var place = picture.LocalPosition;
            // Half a hop takes .2 to .4 seconds, so the parts soon fall out of step.
            float half = .2f + Random.Shared.NextSingle() * .2f;
            _sequence.Add(Tween.Sequence(
                Tween.Together(picture.LocalMoveTo(place + (0, 7), half, Ease.OutSine), picture.ScaleTo((.9f, 1.1f), half, Ease.OutSine)),
                Tween.Together(picture.LocalMoveTo(place - (0, 7), half, Ease.InSine), picture.ScaleTo((1.1f, .9f), half, Ease.InSine)))
                .Loop()
                .OnGone(() => picture.LocalPosition = place));
        }
    }

    public void StopOrbelleCompleteBuildingAnimat()
    {
        foreach (var hop in _sequence)
            hop.Kill();
        _sequence.Clear();
        // OnGone puts back only the position, so the scale is restored here.
        foreach (var part in _islandPartList)
            part.GetImage().Node.Scale = Vec2.One;
    }

    public IEnumerator LoadFireworkPrefab()
    {
        var request = GameAssetsManager.LoadAsset<Template>("Assets/IslandBuild/firework");
        yield return Wait.Until(request.IsLoadComplete);
        (_fireworkRequest, _fireworkPrefab) = (request, request.GetAsset(0) as Template);
    }

    public IEnumerator ShowFirework()
    {
        // Awake may have begun the load already. Its routine is then waited for, and no second
        // request is made.
        if (_fireworkPrefab == null)
            yield return _loadFrieworkCor ??= StartRoutine(LoadFireworkPrefab());
        // The rockets are only scheduled here: the routine ends at once, while the last one goes
        // up after 8.9 seconds.
        for (int i = 0; i < FireworkCount; i++)
            Utils.DelayCall(LightFirework, FireworkDelays[i]);
        AudioPlayer.Play("Assets/Audio/NextIsland/FireworksShow");
    }

    private void LightFirework()
    {
        // A delayed call can come after the island has gone, and the template may have failed to
        // load.
        if (!this.IsAlive() || _fireworkPrefab?.Create(Node) is not { } firework)
            return;
        // Up to 240 to either side and 220 to 380 above the island's origin.
        firework.LocalPosition = new Vec2((Random.Shared.NextSingle() * 2 - 1) * 240, (Random.Shared.NextSingle() * 2 - 1) * 80 + 300);
        Utils.DelayCall(firework.Destroy, 2);
    }
}
