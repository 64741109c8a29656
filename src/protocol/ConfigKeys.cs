/*
 * Gives names to the table files, so that other code refers to a constant instead of spelling the
 * file name. Every constant but ConfigRecordJson holds a name ending in ".bytes". The values are
 * compile-time constants and get copied into the assemblies that use them, so after a change those
 * must be built again. s_preLoadConfigList at the end picks out the few tables to load ahead. The
 * class is partial, so its members need not all stand together.
 */
namespace Snoutkin.Protocol;

/// <summary>The tables that the client knows: their file names, what each decodes into, which must be there before the game starts.</summary>
public static partial class ConfigKeys
{
    /// <summary>Under this key the name of the server's record is kept.</summary>
    public const string ConfigRecordJson = "gaeBytes";

    public const string CommonSkinKeyNameConfig = "CommonSkinKeyName.bytes";
    public const string RemoteBundleConfig = "RemoteBundle.bytes";
    /// <summary>
    /// Constant and file name differ in more than the ending: search for "I18NVersionLocal" to find
    /// the table, not for "I18NRoot".
    /// </summary>
    public const string I18NRootConfig = "I18NVersionLocal.bytes";
    /// <summary>
    /// "Miner" stands only in the constant, here and in the next one; the file names begin with
    /// "UserGold".
    /// </summary>
    public const string MinerUserGoldConfig = "UserGold.bytes";
    public const string MinerUserGoldOptConfig = "UserGoldOpt.bytes";
    public const string IslandNameListConfig = "IslandOnlineNameList.bytes";
    /// <summary>
    /// Not to be confused with SnoutkinGuardCardConfig further down, which names another file. Both
    /// are plain strings, so the compiler would not notice a mix-up.
    /// </summary>
    public const string GuardCardResConfig = "GuardCardRes.bytes";
    public const string PetManagerConfig = "PetManager.bytes";
    public const string PetSkillManagerConfig = "PetSkillManager.bytes";
    public const string PropManagerConfig = "PropManager.bytes";
    public const string FamilyNewRankRewardConfig = "FamilyNewRankReward.bytes";
    public const string FamilyNewLevelConfig = "FamilyNewLevel.bytes";
    /// <summary>
    /// The file is named in another way than the constant, and like several others below the
    /// constant lacks the ending "Config".
    /// </summary>
    public const string MessengerShare = "ShareToFBMessage.bytes";
    public const string ShareReportConfig = "ShareReport.bytes";
    /// <summary>
    /// Mind the letters: "Fb" in the file name, "FB" in the constant. An ordinal comparison or a
    /// case-sensitive disk takes the two spellings for different names.
    /// </summary>
    public const string FBShare = "FbShare.bytes";
    public const string ShareSwitch = "ShareSwitch.bytes";
    public const string RecommendFriendConfig = "RecommendFriend.bytes";
    public const string BulletinBoardConfig = "BulletinBoard.bytes";
    /// <summary>
    /// The file name carries "New", the constant does not. The next table's name starts with the
    /// same "DungeonNew", so a search by prefix finds both unless it includes the dot.
    /// </summary>
    public const string DungeonConfig = "DungeonNew.bytes";
    public const string DungeonNewAttack = "DungeonNewAttack.bytes";
    public const string ShareViewConfig = "ShareView.bytes";
    public const string LocalPaymentConfig = "LocalPayment.bytes";
    public const string ActionConfig = "Action.bytes";
    /// <summary>
    /// The two gift box tables have "Video" in front of their file names only.
    /// </summary>
    public const string ADGiftBoxConfig = "VideoADGiftBox.bytes";
    public const string ADGiftBoxRewardConfig = "VideoADGiftBoxReward.bytes";

    public const string SnoutkinCoefficientConfig = "SnoutkinCoefficient.bytes";
    /// <summary>
    /// This table and the build table after it are both in the preload list.
    /// </summary>
    public const string SnoutkinOrbelleConfig = "SnoutkinOrbelle.bytes";
    public const string SnoutkinOrbelleBuildConfig = "SnoutkinOrbelleBuild.bytes";
    /// <summary>
    /// The bet multiples are spread over three tables: this one, the Svip one and the Blast one.
    /// This and Blast are preloaded, Svip is not.
    /// </summary>
    public const string SnoutkinBetMultipleConfig = "SnoutkinBetMultiple.bytes";
    public const string SnoutkinClientGeneralConfig = "SnoutkinClientGeneral.bytes";
    public const string SnoutkinLanguageConfig = "SnoutkinLanguage.bytes";
    public const string SnoutkinPropertyConfig = "SnoutkinProperty.bytes";
    public const string SnoutkinBetMultipleSvipConfig = "SnoutkinBetMultipleSvip.bytes";

    /// <summary>
    /// Ten packs with a file each, numbered from 1 without leading zeros. Sorted as text, Pack10
    /// comes between Pack1 and Pack2, so take the order from the number and not from the name.
    /// </summary>
    public const string SnoutkinMultiStagePack1Config = "SnoutkinMultiStagePack1.bytes";
    public const string SnoutkinMultiStagePack2Config = "SnoutkinMultiStagePack2.bytes";
    public const string SnoutkinMultiStagePack3Config = "SnoutkinMultiStagePack3.bytes";
    public const string SnoutkinMultiStagePack4Config = "SnoutkinMultiStagePack4.bytes";
    public const string SnoutkinMultiStagePack5Config = "SnoutkinMultiStagePack5.bytes";
    public const string SnoutkinMultiStagePack6Config = "SnoutkinMultiStagePack6.bytes";
    public const string SnoutkinMultiStagePack7Config = "SnoutkinMultiStagePack7.bytes";
    public const string SnoutkinMultiStagePack8Config = "SnoutkinMultiStagePack8.bytes";
    public const string SnoutkinMultiStagePack9Config = "SnoutkinMultiStagePack9.bytes";
    public const string SnoutkinMultiStagePack10Config = "SnoutkinMultiStagePack10.bytes";
    public const string SnoutkinPassBaseConfig = "SnoutkinPassBase.bytes";
    public const string SnoutkinPassRewardConfig = "SnoutkinPassReward.bytes";
    public const string SnoutkinPassChannelMedalConfig = "SnoutkinPassChannelMedal.bytes";
    public const string SnoutkinActivityConfig = "SnoutkinActivity.bytes";
    public const string SnoutkinSvipBaseConfig = "SnoutkinSvipBase.bytes";
    public const string SnoutkinSvipSwitchConfig = "SnoutkinSvipSwitch.bytes";
    public const string SnoutkinPartyBaseConfig = "SnoutkinPartyBase.bytes";

    public const string SnoutkinWheelEventLimitTimeConfig = "SnoutkinWheelEventLimitTime.bytes";
    /// <summary>
    /// The file name ends in "BlastNew", though the constant says only "Blast".
    /// </summary>
    public const string SnoutkinBetMultipleBlastConfig = "SnoutkinBetMultipleBlastNew.bytes";
    public const string SnoutkinTaskFinishAwardConfig = "SnoutkinTaskFinishAward.bytes";
    public const string SnoutkinTaskConstantConfig = "SnoutkinTaskConstant.bytes";
    /// <summary>
    /// Three separate files, 1 to 3; another one would need a constant of its own.
    /// </summary>
    public const string SnoutkinTaskLib1 = "SnoutkinTaskLib1.bytes";
    public const string SnoutkinTaskLib2 = "SnoutkinTaskLib2.bytes";
    public const string SnoutkinTaskLib3 = "SnoutkinTaskLib3.bytes";
    /// <summary>
    /// Also in the preload list, though its name lacks the "Config" of the other entries there.
    /// </summary>
    public const string SnoutkinIslandDiscount = "SnoutkinIslandDiscount.bytes";
    public const string SnoutkinSetBlastAwardRateConfig = "SnoutkinSetBlastAwardRate.bytes";
    public const string SnoutkinBuildingScoreConstantConfig = "SnoutkinBuildingScoreConstant.bytes";
    public const string SnoutkinBuildingScoreRoomConfig = "SnoutkinBuildingScoreRoom.bytes";
    public const string SnoutkinBuildingScoreAwardConfig = "SnoutkinBuildingScoreAward.bytes";
    public const string SnoutkinWheelEventScoreConfig = "SnoutkinWheelEventScore.bytes";
    public const string SnoutkinWheelScoreRankRewardConfig = "SnoutkinWheelScoreRankReward.bytes";

    public const string SnoutkinGuardCardConfig = "SnoutkinGuardCard.bytes";
    public const string SnoutkinGuardCardExchangeConfig = "SnoutkinGuardCardExchange.bytes";
    public const string SnoutkinGuardCardBoxConfig = "SnoutkinGuardCardBox.bytes";
    public const string SnoutkinUserInviteConfig = "SnoutkinUserInvite.bytes";
    public const string SnoutkinGuardCardMagicTimeConfig = "SnoutkinGuardCardMagicTime.bytes";
    public const string SnoutkinGuardCardLuckyConfig = "SnoutkinGuardCardLucky.bytes";
    public const string SnoutkinCardsBoomConfig = "SnoutkinCardsBoom.bytes";
    public const string SnoutkinRankPieceConfig = "SnoutkinRankPiece.bytes";
    public const string SnoutkinPictureFrameConfig = "SnoutkinPictureFrame.bytes";
    public const string SnoutkinRankSeasonConfig = "SnoutkinRankSeason.bytes";
    public const string SnoutkinSeasonBoxConfig = "SnoutkinSeasonBox.bytes";
    public const string SnoutkinSeasonWeight = "SnoutkinSeasonWeight.bytes";
    public const string SnoutkinSeasonConstant = "SnoutkinSeasonConstant.bytes";
    public const string SnoutkinFamilyEventScoreConfig = "SnoutkinFamilyEventScore.bytes";
    public const string SnoutkinFamilySendConfig = "SnoutkinFamilySend.bytes";
    public const string SnoutkinFamilyCompWheelConfig = "SnoutkinFamilyCompWheel.bytes";
    /// <summary>
    /// Differs from the next constant by one word, "Family" before "Rank"; they name two different
    /// files, and either would compile in the other's place.
    /// </summary>
    public const string SnoutkinFamilyCompRankConfig = "SnoutkinFamilyCompRank.bytes";
    public const string SnoutkinFamilyCompFamilyRankConfig = "SnoutkinFamilyCompFamilyRank.bytes";
    public const string SnoutkinFunctionCardConfig = "SnoutkinFunctionCard.bytes";

    public const string SnoutkinPersonWishTimesRewardConfig = "SnoutkinPersonWishTimesReward.bytes";
    public const string SnoutkinStaffWishTimesRewardConfig = "SnoutkinStaffWishTimesReward.bytes";
    /// <summary>
    /// The two WishTree files go without the "Snoutkin" that their constants carry, so a file name
    /// cannot be worked out from the constant's name.
    /// </summary>
    public const string SnoutkinWishTreeButtonConfig = "WishTreeButton.bytes";
    public const string SnoutkinWishTreeBaseConfig = "WishTreeBase.bytes";
    public const string SnoutkinMiningCellConfig = "SnoutkinMiningCell.bytes";
    public const string SnoutkinMiningExchangeConfig = "SnoutkinMiningExchange.bytes";
    public const string SnoutkinMiningRankConfig = "SnoutkinMiningRank.bytes";
    public const string SnoutkinTaskPieceConfig = "SnoutkinTaskPiece.bytes";
    public const string SnoutkinTaskPieceQualityConfig = "SnoutkinTaskPieceQuality.bytes";
    public const string SnoutkinTaskPieceAward = "SnoutkinTaskPieceAward.bytes";

    public const string ManageToolGroupConfig = "ManageToolGroup.bytes";
    /// <summary>
    /// "CMD" in the constant answers to "Sub" in the file name.
    /// </summary>
    public const string ManageToolCMDConfig = "ManageToolSub.bytes";

    /// <summary>
    /// The eight tables to have before the game starts. An entry must be one of the constants
    /// above, so that a misspelt name fails to compile instead of failing when it is loaded. To
    /// preload another table, add its constant here; a table left out is not covered by this list,
    /// even if a near relative is in it.
    /// </summary>
    public static readonly IReadOnlyList<string> s_preLoadConfigList =
    [
        RemoteBundleConfig,
        I18NRootConfig,
        SnoutkinOrbelleBuildConfig,
        SnoutkinOrbelleConfig,
        SnoutkinBetMultipleConfig,
        SnoutkinBetMultipleBlastConfig,
        SnoutkinIslandDiscount,
        SnoutkinClientGeneralConfig,
    ];
}
