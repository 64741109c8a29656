namespace Snoutkin.Client;

/// <summary>Where the template of each window lies.</summary>
public static class WinConfig
{
    public const string DynamicModulesPrefix = "DynamicModules/";

    /// <summary>Templates that stay loaded for the whole run.</summary>
    public static readonly HashSet<WinID> s_PreLoadPermanentWinSet = [];

    public static readonly IReadOnlyDictionary<WinID, string> WinPrefabPathDict = BuildPaths();

    public static bool IsDynamicModule(string? modulePath) =>
        modulePath != null && modulePath.StartsWith(DynamicModulesPrefix, StringComparison.Ordinal);

    private static Dictionary<WinID, string> BuildPaths()
    {
        var paths = new Dictionary<WinID, string>(Features.All.WindowPaths);
        var names = TemplateNames;
        foreach (var (folder, windows) in Folders)
            foreach (var id in windows)
                paths.Add(id, $"Assets/{folder}/{names.GetValueOrDefault(id, id.ToString())}");
        return paths;
    }

    private static Dictionary<WinID, string> TemplateNames => new()
    {
        [WinID.UILoginLayer] = "UI_LoginLayer",
        [WinID.UIGuideFbLogin] = "UI_GuideFbLogin",
        [WinID.UIIslandBuildPanel] = "UI_IslandBuildPanel",
        [WinID.UIAttackView] = "UI_AttackView",
        [WinID.UIStealAttackResultPanel] = "UI_StealAttackResultPanel",
        [WinID.UIRotateEnergy] = "UI_RotateEnergy",
        [WinID.UIRotateShield] = "UI_RotateShield",
        [WinID.UIRotateStarMutiple] = "UI_RotateStarMutiple",
        [WinID.UIMainEntrance] = "UI_MainEntrance",
        [WinID.UIMainMenuPanel] = "UI_MainMenu",
        [WinID.UIFriendPanel] = "UI_FriendPanel",
        [WinID.UICommonHelpPanel] = "CommonHelpPanel",
        [WinID.UICommonDialog] = "CommonDialog",
        [WinID.UICommonDialogSnout] = "CommonDialogSnout",
        [WinID.UICommonDialogDiamond] = "CommonDialogDiamond",
        [WinID.UITradeMsg] = "UI_TradeMsg",
        [WinID.UIIndentMission] = "UI_IndentMission",
        [WinID.UIIndentMissionReward] = "UI_IndentMissionReward",
        [WinID.DungeonPanel] = "DungeonScene",
    };

    private static (string Folder, WinID[] Windows)[] Folders =>
    [
        ("Login", [WinID.UILoginLayer, WinID.UIGuideFbLogin, WinID.BindingFBConfirmPopup]),
        ("IslandBuild", [WinID.UIIslandBuildPanel, WinID.MiniShieldUseConfirm]),
        ("Steal", [WinID.StealView]),
        ("Attack", [WinID.UIAttackView]),
        ("StealAttackResult", [WinID.UIStealAttackResultPanel, WinID.EmojiNode]),
        ("Energy", [WinID.UIRotateEnergy, WinID.EnergyChangeAnimat]),
        ("Shield", [WinID.UIRotateShield]),
        ("StarMutiple", [WinID.UIRotateStarMutiple]),
        ("MainEntrance", [WinID.UIMainEntrance]),
        ("MainMenu", [WinID.UIMainMenuPanel]),
        ("Friend", [WinID.UIFriendPanel, WinID.AddFriendRequestPopup]),
        ("Common", [WinID.UICommonHelpPanel, WinID.UICommonDialog, WinID.UICommonDialogSnout, WinID.UICommonDialogDiamond,
            WinID.BuyMultipleDialog, WinID.RealNameCheckDialog, WinID.UIPropJumpOutAnim]),
        ("ActivityCenter", [WinID.UIActivityCenterPanel]),
        ("MissionCenter", [WinID.UIMissionCenterPanel, WinID.RecallFriendsHelpPanel]),
        ("ChatCenter", [WinID.UIChatCenter, WinID.UIChatPrivate, WinID.AccusePanel, WinID.AccuseReasonPanel]),
        ("Pet", [WinID.UIPetMainView, WinID.UIPetHatchView, WinID.UIPetToyView, WinID.UIPetToyRewardView, WinID.UIPetToyUpgradeView,
            WinID.UIPetFriendMsgView, WinID.UIPetFriendInviteView]),
        ("Leaderboard", [WinID.LeaderboardPanel]),
        ("Store", [WinID.StorePopup, WinID.PayExchConfirmDialog, WinID.PayResultPanel]),
        ("QuickStore", [WinID.QuickStorePopup]),
        ("UserProfile", [WinID.OtherUserProfilePanel, WinID.ViewOrbellePanel, WinID.UserProfilePanel, WinID.StatisticsPanel,
            WinID.GotPicFramePopup, WinID.GotPicFrameTransEnergyPopup]),
        ("MessageCenter", [WinID.MessageCenterPanel]),
        ("BadGuys", [WinID.BadGuysPanel, WinID.WantedBadGuysPanel, WinID.WantedInviteFriendsDialog, WinID.ChooseFriendPanel]),
        ("ModuleUnlock", [WinID.ModuleUnlockPanel]),
        ("OpenNextIsland", [WinID.OpenNextIslandPanel]),
        ("GuardCard", [WinID.UIGuardCardMainPanel, WinID.UIGuardCardGroupPanel, WinID.UIGuardCardRulePanel, WinID.UIGuardCardCardView,
            WinID.UIGuardCardMessagePanel, WinID.UIGuardCardExchangePanel, WinID.LuckyBoxRewardPanel, WinID.CardTreasureBoxStore,
            WinID.CardTreasureBoxBuyPanel, WinID.UIGuardCardBoxAnimation, WinID.UIFinalCardDetail, WinID.SeasonCardGroupPanel,
            WinID.SeasonCardLeaderboard, WinID.SeasonCardRankPanel, WinID.SeasonCardStartPopup, WinID.SeasonCardEndPopup,
            WinID.UISeasonCardPanel, WinID.UISeasonCardBoxAnimation]),
        ("Clan", [WinID.UIClanListPanel, WinID.UIClanMainPanel, WinID.UIClanCreatePanel, WinID.UIClanMemberPanel,
            WinID.UIClanSettingPanel, WinID.UIClanChangeNamePanel, WinID.UIClanQuitPanel, WinID.UIScoreLeaderboardPanel,
            WinID.ClanRefreshTaskDialog, WinID.ClanDonatePopup, WinID.ClanDonateMsg]),
        ("SnoutAdventure", [WinID.UISnoutAdventureMainPanel, WinID.UISnoutAdventureBuildOrbelleView, WinID.SnoutTipsDialog]),
        ("Reward", [WinID.RewardDisplayBox, WinID.SingleRewardPopup, WinID.UIRewardJumpList, WinID.MultipleRewardPopup]),
        ("Settings", [WinID.SettingPanelPopup, WinID.SettingAboutPopup, WinID.SettingGiftCodePopup, WinID.SettingFeedbackPopup,
            WinID.FeedbackDetailPopup, WinID.SettingSupportDialog, WinID.QuitGameDialog]),
        ("Map", [WinID.MapView]),
        ("Miner", [WinID.MinerView, WinID.MinerMaxLevelEffect]),
        ("SceneSubsidy", [WinID.WatchAdView, WinID.AdBalloonView, WinID.SceneSubsidyShareView]),
        ("LuckyPool", [WinID.LuckyPoolGameView, WinID.LuckyPoolPopup]),
        ("GiftPackage/MultiPay", [WinID.MultiPayPopup]),
        ("GiftPackage/DailyPackage", [WinID.DailyPackagePopup]),
        ("MagicTree", [WinID.MagicTreeView, WinID.MagicBottleConfirmDialog, WinID.MagicTreeNewsUI, WinID.MagicTreeFriendsUI,
            WinID.MagicTreeExchangePanel, WinID.MagicTreeExchangeRewardPanel]),
        ("PlayButton", [WinID.BetMultipleTip]),
        ("WheelCommon", [WinID.RotateMutileMoney]),
        ("Tournament", [WinID.UITournamentEntryPanel, WinID.UITournamentRankPanel, WinID.UITournamentRewardPanel,
            WinID.TournamentRankUpPanel]),
        ("AutoDropReward", [WinID.AutoDropRewardPopup]),
        ("GameUpdate", [WinID.GameUpdatePanel]),
        ("Pass", [WinID.UIPass, WinID.UIPassBuyPass, WinID.UIPassBuyPassTips, WinID.UIPassBuyBoost, WinID.UIPassEventIntroduce,
            WinID.UnlockPassMedalPopup, WinID.PassMedalGetRewardPopup]),
        ("TradeSystem", [WinID.UITradePanel, WinID.UIDonatePanel, WinID.UITradeFriendList, WinID.UITradeMsg]),
        ("IndentMission", [WinID.UIIndentMission, WinID.UIIndentMissionReward, WinID.IndentMissionEffect]),
        ("BulletinBoard", [WinID.BulletinBoardPanel]),
        ("HolidayPackage", [WinID.UIHolidayPackage]),
        ("Dungeon", [WinID.DungeonPanel, WinID.DungeonRunAwayDialog, WinID.DungeonResultPopup, WinID.DungeonRewardPopup,
            WinID.DungeonInvitePopup, WinID.DungeonXieZhuPopup, WinID.DungeonHelpPopup]),
        ("GuardCard/MagicCard", [WinID.GainGuardMagicCardPanel, WinID.GuardMagicCardTipPanel, WinID.MagicCardExchangePanel,
            WinID.GuardMagicCardUseDialog, WinID.ExchangeMagicCardSuccPanel]),
        ("RecommendFriends", [WinID.FriendsNoticePanel]),
        ("ADGiftBox", [WinID.UIADGiftBoxPanel]),
        ("MultiStagePack/multi", [WinID.UIMultiStagePack]),
        ("QuickGiftBox", [WinID.QuickGiftBoxPanel]),
        ("PrivacyPolicy", [WinID.PrivacyPolicyPanel]),
        ("GuardCard/CardItem", [WinID.UIGuardCardGainCard, WinID.UIGuardCardGroupRewardAnimat]),
        ("TreasureHunt", [WinID.UITreasureHuntMainView, WinID.UITreasureHuntRoadmapView, WinID.TreasureHuntStorePopup]),
        ("GiftPackage/ChooseOne", [WinID.ChooseOnePopup]),
        ("WishTree", [WinID.WishTreePopup, WinID.WishTreeRewardRanking, WinID.WishTreeTargetRewardPanel,
            WinID.WishTreeFreeRewardPopup]),
        ("BetBlast", [WinID.BetBlastPopup]),
        ("SnoutkinBank", [WinID.SnoutkinBankPopup]),
        ("Puzzle", [WinID.PuzzlePopup, WinID.PuzzleLeaderboard, WinID.PuzzleRewardUpgradePopup, WinID.PuzzleTaskPopup,
            WinID.PuzzleSelectPopup, WinID.PuzzleTaskRefreshDialog]),
        ("SixStagePack", [WinID.UISixStagePack]),
        ("IslandDiscount", [WinID.IslandDiscountPopup]),
        ("GuardCard/CardRecovery", [WinID.UICardRecoveryMainPanel, WinID.UICardRecoveryHelp, WinID.UICardRecoveryExchangePanel]),
        ("BuildMadness", [WinID.BuildMadnessPopup]),
        ("SetBlast", [WinID.SetBlastPopup]),
        ("SVIP", [WinID.SVIPDetailPopup, WinID.SVIPLotteryPopup, WinID.SVIPRenewPopup]),
        ("Clan/ClanChampionship", [WinID.ClanChampionshipEntryView, WinID.ClanChampionshipHistoryPanel,
            WinID.ClanChampionshipInfoPanel, WinID.ClanChampionshipRankPanel]),
        ("NewActWheelEvent", [WinID.NewWheelEventLeaderboardPanel]),
        ("FunctionCard", [WinID.FunctionCardPanel]),
        ("WheelEventPassStage", [WinID.UIWheelEventPassStage]),
        ("SnoutkinParty", [WinID.SnoutkinPartyLotteryPanel, WinID.SnoutkinPartyQuickBuyPanel, WinID.SnoutkinPartyPackagePopup,
            WinID.SnoutkinPartySharePanel]),
        ("ScratchCard/Main", [WinID.UIScratchCard]),
        ("ScratchCard/QuickBuy", [WinID.UIScratchCardQuickBuy]),
        ("PackCollect", [WinID.UIPackCollect]),
        ("ThemePack", [WinID.UIThemePack]),
        ("TreasureDraw/Main", [WinID.UITreasureDraw, WinID.UITreasureDrawEntryOption, WinID.UITreasureDrawIntroduce]),
        ("TreasureDraw/QuickBuy", [WinID.UITreasureDrawQuickBuy]),
        ("ShieldSkin", [WinID.UIShieldSkin, WinID.UIShieldSkinInfo, WinID.UIGainShieldSkin, WinID.UIShieldSkinNotice,
            WinID.UIGainShieldSkinTransEnergy, WinID.UIShieldSkinChangeMask, WinID.UIShieldSkinRewardInfo]),
    ];
}
