using System.Collections;

namespace Snoutkin.Client;

/// <summary>Takes the player from anywhere to a feature. Input is off until the feature stands on the screen.</summary>
public static partial class JumpInfoHelper
{
    private static JumpFormType _fromType;

    /// <summary>Only the origin of the latest jump is kept.</summary>
    internal static JumpFormType LastOrigin => _fromType;

    public static IEnumerator Jump(JumpType type, JumpFormType fromType, object? param)
    {
        _fromType = fromType;
        yield return GameStateUtils.DisableInputUntil(Jump(type, param));
    }

    public static IEnumerator Jump(JumpType type, object? param) => type switch
    {
        JumpType.Island => JumpToIsland(),
        JumpType.Map => JumpToMap(),
        JumpType.Store => JumpToStore(param),
        JumpType.SendEnergy => JumpToFreeEnergy(),
        JumpType.Invite => JumpToInvite(),
        JumpType.BadGuys => JumpToBadGuysLeaderboard(),
        JumpType.Rank => JumpToRank(),
        JumpType.News => JumpToMessageCenter(param),
        JumpType.Setting => JumpToSettings(),
        JumpType.ActivityCenter => Open(WinID.UIActivityCenterPanel, param),
        JumpType.MissionCenter => Open(WinID.UIMissionCenterPanel, param),
        JumpType.IndentMission => JumpToIndentMission(),
        JumpType.MagicTree => JumpToMagicTree(),
        JumpType.Guard => JumpToGuard(param),
        JumpType.Clan => JumpToClan(param),
        JumpType.ChatCenter => Open(WinID.UIChatCenter),
        JumpType.SnoutAdventure => JumpToSnoutAdventure(),
        JumpType.LuckyPool => JumpToLuckyPool(),
        JumpType.MagicTreeExchange => JumpToMagicTreeExchange(),
        JumpType.Tournament => JumpToTournament(param as TournamentJumpParam),
        JumpType.TournamentRankUp => JumpToTournamentRankUp(param as TournamentJumpParam),
        JumpType.DailyPackage => Open(WinID.DailyPackagePopup),
        JumpType.MultiPay => Open(WinID.MultiPayPopup),
        JumpType.Pet => JumpToPet(),
        JumpType.ClanMemberPanel => param is long familyId ? JumpToClanMemberPanel(familyId) : Nothing(),
        JumpType.GameUpdatePanel => JumpToUpgradePanel(param as GameUpdatePanelParams),
        JumpType.Pass => JumpToPassPanel(),
        JumpType.HolidayPackage => Call(JumpToHolidayPackage),
        JumpType.Dungeon => JumpToDungeon(param),
        JumpType.ADGiftBox => JumpToADGiftBox(param),
        JumpType.MultiStagePack => Call(MultiStagePackMgr.Instance.Enter),
        JumpType.QuickGiftBox => JumpToQuickGiftBox(param),
        JumpType.WebShop => JumpToWebShop(),
        JumpType.WishTree => JumpToWishTree(),
        JumpType.BetBlast => JumpToBetBlast(),
        JumpType.CardsBoom => JumpToCardsBoom(),
        JumpType.Puzzle => JumpToPuzzle(),
        JumpType.SixStagePack => JumpToSixStagePack(),
        JumpType.Notice => JumpToNotice(),
        JumpType.IslandDiscount => JumpToIslandDiscount(),
        JumpType.SetBlast => JumpToSetBlast(),
        JumpType.BuildMadness => JumpToBuildMadness(param),
        JumpType.SVIP => JumpToSVIP(),
        JumpType.ClanChampionship => JumpToClanChampionship(param as JumpHelperParams),
        JumpType.SnoutkinParty => JumpToSnoutkinParty(),
        JumpType.ScratchCard => JumpToScratchCard(),
        JumpType.PackCollect => JumpToPackCollect(),
        JumpType.ThemePack => JumpToThemePack(),
        JumpType.TreasureDraw => TreasureDrawMgr.Instance.OpenWin(),
        JumpType.ShieldSkin => Call(UIShieldSkin.Show),
        _ => Features.All.Jumps.TryGetValue(type, out var way) ? way(param) : Nothing(),
    };

    private static IEnumerator Nothing()
    {
        yield break;
    }

    internal static IEnumerator Call(Action action)
    {
        action();
        yield break;
    }

    internal static IEnumerator Open(WinID id, object? openParams = null, Action<object?>? onWinClose = null)
    {
        yield return UIManager.Instance.OpenWin(id, onWinClose, openParams);
        // A window that is still being built is missing, not broken.
        if (UIManager.Instance.GetWinInstance(id) == null)
            ComingTip.Show();
    }

    private static bool IsRunning(string activity) => ActivityCenterMgr.Instance.GetActivityData(activity) != null;

    /// <summary>Leads on while the event runs; otherwise the player hears that it does not.</summary>
    internal static IEnumerator WhileRunning(string activity, Func<IEnumerator> jump)
    {
        if (IsRunning(activity))
            return jump();
        TopTip.Show(Language.GetText("ERROR.8000", true));
        return Nothing();
    }
}

/// <summary>For doors behind which the room is not built yet.</summary>
public static class ComingTip
{
    public static void Show() => TopTip.Show(Language.GetText("Common.ComingSoon", true));
}
