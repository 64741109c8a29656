/*
 * Keeps the mini shield nodes in step with the data, in _miniShieldGoDict by part type.
 * MatchMiniShield compares the two and starts a routine that puts a shield up or breaks it. Newly
 * installed shields arrive by event: ShowAddMiniShieldAnimat starts AddMiniShield for one part
 * after another, which plays a flash and ends in SetIslandPartMiniShied.
 */
using System.Collections;

namespace Snoutkin.Client;

// Mini shields stand on protected parts of the player's own island.
public sealed partial class IslandView
{
    private const string Standing = "Assets/IslandBuild/IslandMiniShieldBuff";
    private const string Flash = "Assets/IslandBuild/IslandMiniShieldAdd";
    private const string Broken = "Assets/IslandBuild/MiniShieldBrokenAnimat";

    /// <summary>
    /// One shield at most for a type. Entries leave only through RemoveMiniShield, which destroys
    /// the node with them.
    /// </summary>
    private readonly Dictionary<IslandPartType, Node> _miniShieldGoDict = [];

    private void MatchMiniShield(IslandPartView view, IslandPartData part)
    {
        // When dictionary and data agree nothing is done, so a refresh does not play anything
        // again.
        bool isShown = _miniShieldGoDict.ContainsKey(part.Type);
        if (part.IsMiProtected && !isShown)
            StartRoutine(SetIslandPartMiniShied(view, part, false));
        else if (!part.IsMiProtected && isShown)
            StartRoutine(ShowMiniShieldBroken(part));
    }

    public IEnumerator SetIslandPartMiniShied(IslandPartView partView, IslandPartData partData, bool isShowAppear)
    {
        RemoveMiniShield(partData.Type);
        GameAssetRequest request = Hold(GameAssetsManager.LoadAsset<Template>(Standing));
        yield return Wait.Until(request.IsLoadComplete);
        // An attack can have broken it before it stood here.
        if (!partData.IsMiProtected || Place(request.GetAsset(0) as Template, partView) is not { } shield)
            yield break;
        // Another call may have put up a shield during the load. Without this its node would lose
        // its entry and could not be removed any more.
        RemoveMiniShield(partData.Type);
        _miniShieldGoDict[partData.Type] = shield;
        // Without a player the shield still stands and is still in the dictionary, only without
        // animation.
        if (shield.GetInChildren<ClipPlayer>() is not { } player)
            yield break;
        player.Skin = SkinOf(partData);
        if (isShowAppear)
        {
            AudioPlayer.PlayAt("Assets/Audio/MiniShield/ShieldInstall", shield);
            // These are clip names, not part numbers: "1" plays once as the shield appears, then
            // "2" loops. A shield that was there before starts with "2".
            player.Play("1");
            player.Queue("2", loop: true);
        }
        else
        {
            player.Play("2", loop: true);
        }
    }

    private static string SkinOf(IslandPartData part) => ((int)part.Type).ToString();

    /// <summary>
    /// For requests that live as long as the view. Whoever unloads one sooner must take it out of
    /// the list, as ShowMiniShieldBroken does.
    /// </summary>
    private GameAssetRequest Hold(GameAssetRequest request)
    {
        _requestList.Add(request);
        return request;
    }

    private Node? Place(Template? template, IslandPartView partView)
    {
        if (template?.Create(Node) is not { } node)
            return null;
        // The shield hangs on the island's node and not on the part's mark, so clearing the mark
        // leaves it standing. Hence the world position is converted.
        node.LocalPosition = Node.WorldToLocal(partView.MarkPosition);
        return node;
    }

    private void RemoveMiniShield(IslandPartType type)
    {
        if (_miniShieldGoDict.Remove(type, out var shield))
            shield.Destroy();
    }

    public IEnumerator ShowMiniShieldBroken(IslandPartData partData)
    {
        if (!_miniShieldGoDict.TryGetValue(partData.Type, out var shield))
            yield break;
        // Hidden at once, before the broken one has loaded; the entry stays until the clip has
        // ended.
        shield.SetActive(false);
        GameAssetRequest request = Hold(GameAssetsManager.LoadAsset<Template>(Broken));
        yield return Wait.Until(request.IsLoadComplete);
        var broken = Place(request.GetAsset(0) as Template, PartView(partData.Type));
        if (broken?.GetInChildren<ClipPlayer>() is { } player)
        {
            player.Play("dun");
            yield return Wait.While(() => player.IsPlaying);
        }
        // A new shield may have been put up in the meantime.
        if (_miniShieldGoDict.GetValueOrDefault(partData.Type) == shield)
            RemoveMiniShield(partData.Type);
        broken?.Destroy();
        // Out of the list before it is unloaded, so that OnDestroy does not unload it a second
        // time.
        _requestList.Remove(request);
        request.Unload();
    }

    /// <summary>
    /// An argument that is not a list of parts becomes null, which counts as an empty list.
    /// </summary>
    public void OnInstallMiniShield(object? parts) => StartRoutine(ShowAddMiniShieldAnimat(parts as List<IslandPartData>));

    public IEnumerator ShowAddMiniShieldAnimat(List<IslandPartData>? parts)
    {
        foreach (var part in parts ?? [])
        {
            // Not waited for, so the animations overlap: three parts begin at 0, .5 and 1 second.
            StartRoutine(AddMiniShield(part));
            yield return Yielders.GetWaitForSeconds(.5f);
        }
    }

    public IEnumerator AddMiniShield(IslandPartData partData)
    {
        // The standing shield is loaded along with the flash, so that it is at hand when the flash
        // is over.
        var request = GameAssetsManager.LoadAsset<Template>([Flash, Standing]);
        yield return Wait.Until(request.IsLoadComplete);
        var flash = Place(request.GetAsset(0) as Template, PartView(partData.Type));
        if (flash?.GetInChildren<ClipPlayer>() is { } player)
        {
            player.Skin = SkinOf(partData);
            player.OnComplete = _ => flash.Destroy();
            player.Play("animation");
        }
        AudioPlayer.Play("Assets/Audio/MiniShield/ShieldBlink");
        // A fixed time, not the end of the clip, so the shield comes even when the flash has no
        // player.
        yield return Yielders.GetWaitForSeconds(1.3f);
        yield return SetIslandPartMiniShied(PartView(partData.Type), partData, true);
        // Only now, since the nested routine has made and held its own request for the standing
        // shield by then.
        request.Unload();
    }
}
