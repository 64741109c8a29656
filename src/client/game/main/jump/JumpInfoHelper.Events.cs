/*
 * Builds the routines that take the player to events and packs. Calling one of these methods
 * seldom opens anything by itself: it mostly hands back an enumerator, and the window comes up as
 * the runner steps through it. Ways tied to an event go through WhileRunning, which checks the
 * event and shows a tip if it is over; others go straight to Open or leave the work to the
 * feature's manager. Where data must be there first, a private or iterator method requests it,
 * waits, and only then opens the window.
 */
using System.Collections;

namespace Snoutkin.Client;

// Timed events and packs.
public static partial class JumpInfoHelper
{
    /// <summary>
    /// The method group reads MagicTreeMgr.Instance at once, before WhileRunning has checked the
    /// event. The lambda in JumpToDungeon reads its manager only after the event is found to be
    /// running.
    /// </summary>
    public static IEnumerator JumpToMagicTree() => WhileRunning(ActivityName.MagicTree, MagicTreeMgr.Instance.EnterMagicTree);
    public static IEnumerator JumpToMagicTreeExchange() => Open(WinID.MagicTreeExchangePanel);
    public static IEnumerator JumpToDungeon(object? extraInfo) => WhileRunning(ActivityName.Dungeon, () => DungeonMgr.Instance.EnterDungeon(extraInfo));
    public static IEnumerator JumpToCoinMiner() => WhileRunning(ActivityName.CoinMiner, static () => Open(WinID.CoinMinerPopup));
    public static IEnumerator JumpToBetBlast() => Open(WinID.BetBlastPopup);
    public static IEnumerator JumpToSetBlast() => Open(WinID.SetBlastPopup);
    public static IEnumerator JumpToIslandDiscount() => Open(WinID.IslandDiscountPopup);
    public static IEnumerator JumpToPackCollect() => Open(WinID.UIPackCollect);
    public static IEnumerator JumpToScratchCard() => ScratchCardMgr.Instance.OpenWin();
    public static IEnumerator JumpToThemePack() => ThemePackMgr.Instance.OpenWin(0);
    /// <summary>
    /// Returns nothing to wait for, so a caller that needs a routine has to wrap it.
    /// </summary>
    public static void JumpToHolidayPackage() => HolidayPackageMgr.Instance.Enter();
    /// <summary>
    /// A waiting rank reward comes first, but only when the match data is there to name it. Without
    /// a manager, a reward or match data the pattern fails and the entry view opens; param reaches
    /// only that view.
    /// </summary>
    public static IEnumerator JumpToClanChampionship(JumpHelperParams? param) => ClanChampionshipMgr.Instance is { HasRankReward: true, actData: { } match } cup
        ? cup.RequestRankRewardReq(match.SID, Global.UserData.FamilyId, null)
        : Open(WinID.ClanChampionshipEntryView, param?.data, param?.callback);
    public static IEnumerator JumpToTournamentRankUp(TournamentJumpParam? param) => Open(WinID.TournamentRankUpPanel, null, param?.Callback);

    public static IEnumerator JumpToTournament(TournamentJumpParam? param)
    {
        // Missing data counts like the status None: the pattern fails on null and the entry panel
        // opens.
        bool hasBegun = TournamentMgr.Instance.TData is { Status: not StarCompetitionStatus.None };
        return Open(hasBegun ? WinID.UITournamentRankPanel : WinID.UITournamentEntryPanel, null, param?.Callback);
    }

    /// <summary>
    /// Missing or inactive data ends in Nothing, so here the player gets no tip, unlike in
    /// WhileRunning.
    /// </summary>
    public static IEnumerator JumpToIndentMission() =>
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.IndentMission) is { IsActive: true } ? Open(WinID.UIIndentMission) : Nothing();

    public static IEnumerator JumpToPassPanel()
    {
        PassMgr.Instance.ShowPass();
        yield return null;
    }

    /// <summary>
    /// The window is opened from the callback given to the cloud, on a coroutine of its own, and
    /// not by the enumerator returned here.
    /// </summary>
    public static IEnumerator JumpToSnoutAdventure() => WhileRunning(ActivityName.SnoutAdventure,
        static () => ScreenTransitionCloud.CloudShow(static () => CoroutineProxy.Start(Open(WinID.UISnoutAdventureMainPanel))));

    public static IEnumerator JumpToLuckyPool() => WhileRunning(ActivityName.LuckPool, OpenLuckyPool);

    private static IEnumerator OpenLuckyPool()
    {
        // The popup is waited for before the activity centre goes, so the centre stays behind it
        // while it loads.
        yield return Open(WinID.LuckyPoolPopup);
        UIManager.Instance.CloseWin(WinID.UIActivityCenterPanel);
    }

    public static IEnumerator JumpToWishTree() => WhileRunning(ActivityName.WishTree, OpenWishTree);

    private static IEnumerator OpenWishTree()
    {
        CloseActivityCenterPanel();
        WishTreeMgr.Instance.Show();
        yield return null;
    }

    public static IEnumerator JumpToPuzzle() => WhileRunning(ActivityName.Puzzle, OpenPuzzle);

    private static IEnumerator OpenPuzzle()
    {
        CloseActivityCenterPanel();
        var puzzle = PuzzleMgr.Instance;
        // Only a puzzle already set to hard skips the selection. Missing puzzleData fails the
        // pattern too and takes the download path below.
        if (puzzle.puzzleData is { selectHard: true })
        {
            yield return puzzle.RequestPuzzleDetail(null);
            yield return Open(WinID.PuzzlePopup);
            yield break;
        }
        UILoading.ShowLoading();
        // The finally takes the loading screen away also when the routine is disposed halfway;
        // otherwise it would stay over the game.
        try
        {
            yield return puzzle.DownloadPuzzleRes(null);
            yield return Open(WinID.PuzzleSelectPopup);
        }
        finally
        {
            UILoading.HideLoading();
        }
    }

    /// <summary>
    /// The answer arrives in a plain callback, which cannot yield, so the window is started through
    /// CoroutineProxy. On failure nothing is opened here.
    /// </summary>
    public static IEnumerator JumpToSixStagePack() => SixStagePackMgr.Instance.RequestInfo(static isOk =>
    {
        if (isOk)
            CoroutineProxy.Start(Open(WinID.UISixStagePack));
    }, 0);

    public static IEnumerator JumpToBuildMadness(object? obj)
    {
        var madness = BuildMadnessMgr.Instance;
        yield return madness.GetConfig();
        if (madness.buildMadnessData == null)
            yield return madness.RequestBuildMadnessInfo(null);
        // A parameter of another type becomes null here, and the popup opens without data or
        // callback instead of throwing.
        var param = obj as JumpHelperParams;
        yield return Open(WinID.BuildMadnessPopup, param?.data, param?.callback);
    }

    public static IEnumerator JumpToSnoutkinParty()
    {
        yield return SnoutkinPartyMgr.Instance.GetActivityInfo(null);
        // Why there is nothing to see has been told.
        if (SnoutkinPartyMgr.Instance.snoutkinPartyData != null && SnoutkinPartyMgr.Activity is { LeftSecond: > 0 })
            yield return Open(WinID.SnoutkinPartyLotteryPanel);
    }
}
