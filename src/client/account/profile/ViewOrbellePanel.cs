/*
 * Fills the panel from the PlayerBaseData it is opened with, then asks for that player's island by
 * uid and builds it under _islandNode once the answer is there. OnOpen and OnRenew both go through
 * Ask; the reply reaches OnIsland, which starts the ShowIsland routine. _uid carries the player
 * from the opening to a later request.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A look at another player's island.</summary>
public sealed class ViewOrbellePanel : UIWin
{
    private const float StartHeight = 240;
    private const float LandingSeconds = 1;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/PlayerInfo")] private PlayerInfoNode _playerInfo = null!;
    [Child("Panel/Content/Clan")] private Node _clanInfo = null!;
    [Child("Panel/Content/Clan/Icon")] private Image _clanIcon = null!;
    [Child("Panel/Content/Clan/Name")] private Text _clanNameText = null!;
    [Child("Panel/Content/Island")] private Node _islandNode = null!;

    private int _uid;

    protected override void OnAwake() => _closeBtn.OnClick += CloseWithoutParam;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // With other parameters nothing is filled in and nothing is asked.
        if (openParams is not PlayerBaseData player)
            return;
        _playerInfo.SetPlayerData(player, hideIconWhenNotVip: true, nameMaxLen: 8);
        _clanNameText.Content = player.FamilyName ?? "";
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(player.FamilyIcon);
        // An id of 0 hides the whole clan block, so the empty name set above is not seen.
        _clanInfo.SetActive(player.FamilyId > 0);
        _uid = player.Uid;
        Ask();
    }

    protected internal override void OnRenew()
    {
        // An island that already stands is kept; an empty node, as after a failed request, is
        // asked for again.
        if (_islandNode.Children.Count == 0)
            Ask();
    }

    private void Ask() => UILoading.ShowLoading(this, UserInfoMgr.RequestUserOrbelleData(_uid, OnIsland));

    private void OnIsland(JToken? reply)
    {
        // The reply can arrive after the window has been closed or hidden, and no routine may
        // start on it then.
        if (!this.IsAlive() || !Node.IsActive)
            return;
        if (JsonUtils.GetRequestRet(reply) == 0)
            StartRoutine(ShowIsland(new IslandData(JsonUtils.GetJson(reply, "orbelle"), isSelf: false)));
    }

    private IEnumerator ShowIsland(IslandData island)
    {
        var assets = new IslandAssetHelper(island.IslandId);
        yield return assets.LoadIslandPrefab(null, 0, 3);
        // Without a view the node stays empty, so the next OnRenew asks again.
        if (IslandView.CreateIsland(assets, island, _islandNode) is not { } view)
            yield break;
        // Height 240 and scale 0 are set before the tweens start, as both run from the present
        // values. They share one duration, so the island reaches full size just as it lands.
        var node = view.Node;
        (node.LocalPosition, node.Scale) = ((0, StartHeight), 0);
        Tween.Together(node.LocalMoveTo(0, LandingSeconds, Ease.InSine), node.ScaleTo(1, LandingSeconds, Ease.InSine));
    }
}
