namespace Snoutkin.Client;

/// <summary>Asset paths of the sounds.</summary>
public static class AudioNames
{
    private const string CommonFolder = "Assets/Audio/Common/";
    public const string GameBackground = CommonFolder + nameof(GameBackground);
    public const string UIClick = CommonFolder + nameof(UIClick);
    public const string UIClickOn = CommonFolder + nameof(UIClickOn);
    public const string PanelShow = CommonFolder + nameof(PanelShow);
    public const string PanelHide = CommonFolder + nameof(PanelHide);
    public const string ViewSwitchIn = CommonFolder + nameof(ViewSwitchIn);
    public const string ViewSwitchOut = CommonFolder + nameof(ViewSwitchOut);
    public const string CloudsClose = CommonFolder + nameof(CloudsClose);
    public const string CloudsPart = CommonFolder + nameof(CloudsPart);
    public const string TipShow = CommonFolder + nameof(TipShow);
    public const string BombExplode = CommonFolder + nameof(BombExplode);
    public const string MainMenuShow = CommonFolder + nameof(MainMenuShow);
    public const string MainMenuHide = CommonFolder + nameof(MainMenuHide);
    public const string MissionIconFly = CommonFolder + nameof(MissionIconFly);
    public const string BuildingBurn = CommonFolder + nameof(BuildingBurn);
    public const string PointHit = CommonFolder + nameof(PointHit);
    public const string WheelGoldSmall = CommonFolder + nameof(WheelGoldSmall);
    public const string WheelGoldLarge = CommonFolder + nameof(WheelGoldLarge);
    public const string BigPackUnlock = CommonFolder + nameof(BigPackUnlock);

    public const string IslandMusic = "Assets/Audio/Music/Island";

    private const string WheelFolder = "Assets/Audio/Wheel/";
    public const string WheelRollStart = WheelFolder + nameof(WheelRollStart);
    public const string WheelRollEnd1 = WheelFolder + nameof(WheelRollEnd1);
    public const string WheelRollEnd2 = WheelFolder + nameof(WheelRollEnd2);
    public const string WheelRollEnd3 = WheelFolder + nameof(WheelRollEnd3);
    public const string WheelPeg = WheelFolder + nameof(WheelPeg);
    public const string WheelRollBack = WheelFolder + nameof(WheelRollBack);
    public const string WheelRest = WheelFolder + nameof(WheelRest);
    public const string WheelButtonNotWork = WheelFolder + nameof(WheelButtonNotWork);
    public const string WheelButtonDown = WheelFolder + nameof(WheelButtonDown);
    public const string WheelButtonUp = WheelFolder + nameof(WheelButtonUp);
    public const string WheelGoldNormal = WheelFolder + nameof(WheelGoldNormal);
    public const string WheelGoldGood = WheelFolder + nameof(WheelGoldGood);
    public const string WheelGoldGreat = WheelFolder + nameof(WheelGoldGreat);
    public const string WheelGoldExcellent = WheelFolder + nameof(WheelGoldExcellent);
    public const string WheelCashkingChange = WheelFolder + nameof(WheelCashkingChange);
    public const string WheelBetButtonClick = WheelFolder + nameof(WheelBetButtonClick);
    public const string WheelMutipleMoney = WheelFolder + nameof(WheelMutipleMoney);
    public const string WheelAttackPrepare = WheelFolder + nameof(WheelAttackPrepare);
    public const string WheelScore = WheelFolder + nameof(WheelScore);

    private const string IslandBuildFolder = "Assets/Audio/IslandBuild/";
    public const string IslandBuildBuy = IslandBuildFolder + "IslandBuy";
    public const string IslandBuildLoop = IslandBuildFolder + nameof(IslandBuildLoop);
    public const string IslandBuildDone1 = IslandBuildFolder + nameof(IslandBuildDone1);
    public const string IslandBuildDone2 = IslandBuildFolder + nameof(IslandBuildDone2);
    public const string IslandBuildDone3 = IslandBuildFolder + nameof(IslandBuildDone3);
    public const string IslandBuildDone4 = IslandBuildFolder + nameof(IslandBuildDone4);
    public const string IslandBuildDone5 = IslandBuildFolder + nameof(IslandBuildDone5);
    public const string IslandbuildGotStar = IslandBuildFolder + nameof(IslandbuildGotStar);

    private const string EnergyFolder = "Assets/Audio/Energy/";
    public const string WheelEnergyStart = EnergyFolder + nameof(WheelEnergyStart);
    public const string WheelEnergyTransform = EnergyFolder + nameof(WheelEnergyTransform);
    public const string WheelEnergyChange = EnergyFolder + nameof(WheelEnergyChange);
    public const string WheelEnergyUse = EnergyFolder + nameof(WheelEnergyUse);

    private const string StealFolder = "Assets/Audio/Steal/";
    public const string StealResult = StealFolder + nameof(StealResult);
    public const string StealGotKing = StealFolder + nameof(StealGotKing);
    public const string StealMissKing = StealFolder + nameof(StealMissKing);
    public const string StealThiefAppear = StealFolder + nameof(StealThiefAppear);
    public const string StealThiefSmile = StealFolder + nameof(StealThiefSmile);
    public const string StealThiefGone = StealFolder + nameof(StealThiefGone);

    private const string ShieldFolder = "Assets/Audio/Shield/";
    public const string RotateShiledStart = ShieldFolder + nameof(RotateShiledStart);
    public const string RotateShiledFull = ShieldFolder + nameof(RotateShiledFull);
    public const string RotateShiledGot = ShieldFolder + nameof(RotateShiledGot);

    private const string AttackFolder = "Assets/Audio/Attack/";
    public const string AttackCannonLoad = AttackFolder + nameof(AttackCannonLoad);
    public const string AttackCannonIn = AttackFolder + nameof(AttackCannonIn);
    public const string AttackCannonOut = AttackFolder + nameof(AttackCannonOut);
    public const string AttackCannonShoot = AttackFolder + nameof(AttackCannonShoot);
    public const string AttackBombFlying = AttackFolder + nameof(AttackBombFlying);
    public const string AttackShieldBroken = AttackFolder + nameof(AttackShieldBroken);
    public const string AttackHitSheild = AttackFolder + nameof(AttackHitSheild);
    public const string AttackShieldCrack = AttackFolder + nameof(AttackShieldCrack);
    public const string BubbleShow = AttackFolder + nameof(BubbleShow);
    public const string BubbleHide = AttackFolder + nameof(BubbleHide);
    public const string BubbleClick = AttackFolder + nameof(BubbleClick);

    private const string StarMultipleFolder = "Assets/Audio/StarMutiple/";
    public const string StarMutipleStarGot1 = StarMultipleFolder + nameof(StarMutipleStarGot1);
    public const string StarMutipleStarGot2 = StarMultipleFolder + nameof(StarMutipleStarGot2);
    public const string StarMutipleMutipleShow = StarMultipleFolder + nameof(StarMutipleMutipleShow);
    public const string StarMutipleGotMoney = StarMultipleFolder + nameof(StarMutipleGotMoney);

    private const string RewardFolder = "Assets/Audio/Reward/";
    public const string RewardDisplayItemShow = RewardFolder + nameof(RewardDisplayItemShow);
    public const string RewardDisplayBoxShake = RewardFolder + nameof(RewardDisplayBoxShake);
    public const string Jubilee = RewardFolder + nameof(Jubilee);

    private const string NextIslandFolder = "Assets/Audio/NextIsland/";
    public const string FLagPole1 = NextIslandFolder + "Flag_1";
    public const string FLagPole2 = NextIslandFolder + "Flag_2";
    public const string OrbelleCompleteFirework = NextIslandFolder + nameof(OrbelleCompleteFirework);
    public const string NextIsland = NextIslandFolder + nameof(NextIsland);
    public const string OpenNextComplete = NextIslandFolder + nameof(OpenNextComplete);
    public const string OpenNextLiveOrbelle = NextIslandFolder + nameof(OpenNextLiveOrbelle);
    public const string FireworksShow = NextIslandFolder + nameof(FireworksShow);
    public const string OpenNextReward_BoxAppear = NextIslandFolder + nameof(OpenNextReward_BoxAppear);
    public const string OpenNextReward_BoxOpen = NextIslandFolder + nameof(OpenNextReward_BoxOpen);
    public const string OpenNextReward_CollectMoney = NextIslandFolder + nameof(OpenNextReward_CollectMoney);
    public const string OpenNextReward_ShowReward = NextIslandFolder + nameof(OpenNextReward_ShowReward);

    private const string GuardCardFolder = "Assets/Audio/GuardCard/";
    public const string GuardCardGainCard1 = GuardCardFolder + "GuardCardGainStore";
    public const string GuardCardGainCard2 = GuardCardFolder + "GuardCardStar2";
    public const string GuardCardGainCard3 = GuardCardFolder + "GuardCardStar3";
    public const string GuardCardFromBox = GuardCardFolder + nameof(GuardCardFromBox);
    public const string GuardMagicCardGet = GuardCardFolder + nameof(GuardMagicCardGet);
    public const string GuardMagicCardAppear = GuardCardFolder + nameof(GuardMagicCardAppear);
    public const string StarGain = GuardCardFolder + nameof(StarGain);
    public const string starDrop = GuardCardFolder + nameof(starDrop);
    public const string GuardCardBoxClose = GuardCardFolder + nameof(GuardCardBoxClose);
    public const string GuardCardBoxAppear = GuardCardFolder + nameof(GuardCardBoxAppear);
    public const string GuardCardBoxOpen = GuardCardFolder + nameof(GuardCardBoxOpen);
    public const string GuardCardGainStore = GuardCardFolder + nameof(GuardCardGainStore);
    public const string guardCardStarJump0 = GuardCardFolder + nameof(guardCardStarJump0);
    public const string guardCardStarJump1 = GuardCardFolder + nameof(guardCardStarJump1);
    public const string guardCardStarJump2 = GuardCardFolder + nameof(guardCardStarJump2);
    public const string BackGroundCheers = GuardCardFolder + nameof(BackGroundCheers);
    public const string GuardCardGoodJob = GuardCardFolder + nameof(GuardCardGoodJob);
    public const string GuardCardSetCompleted = GuardCardFolder + nameof(GuardCardSetCompleted);
    public const string GuardCardGoodJobProTrait = GuardCardFolder + nameof(GuardCardGoodJobProTrait);
    public const string GuardCardRewardNumRoll = GuardCardFolder + nameof(GuardCardRewardNumRoll);

    private const string MagicTreeFolder = "Assets/Audio/MagicTree/";
    public const string MagicTreeBoxUnderHit = MagicTreeFolder + "BoxUnderHit";
    public const string MagicTreeMoneyReward = MagicTreeFolder + "MoneyReward";
    public const string MagicTreeExchangePropReward = MagicTreeFolder + "ExchangePropReward";
    public const string MagicTreeGamePropReward = MagicTreeFolder + "GamePropReward";
    public const string MagicTreeLoadShotBall = MagicTreeFolder + "LoadShotBall";
    public const string ShotBallFlaying = MagicTreeFolder + nameof(ShotBallFlaying);
    public const string SlingshotRelease = MagicTreeFolder + nameof(SlingshotRelease);
    public const string UseMagicBottle = MagicTreeFolder + nameof(UseMagicBottle);

    private const string MiniShieldFolder = "Assets/Audio/MiniShield/";
    public const string MiniShieldBlink = MiniShieldFolder + "ShieldBlink";
    public const string MiniShieldFly = MiniShieldFolder + "ShieldFly";
    public const string MiniShieldInstall = MiniShieldFolder + "ShieldInstall";

    private const string BetCardFolder = "Assets/Audio/BetCard/";
    public const string Reward_Collect = BetCardFolder + nameof(Reward_Collect);
    public const string BetCardTurnOver = BetCardFolder + nameof(BetCardTurnOver);
    public const string BetCardTurnOverJoke = BetCardFolder + nameof(BetCardTurnOverJoke);
    public const string BetCardRoleRunAndJump = BetCardFolder + nameof(BetCardRoleRunAndJump);
    public const string BetCardFinalReward = BetCardFolder + nameof(BetCardFinalReward);
    public const string BetCardJokeJump = BetCardFolder + nameof(BetCardJokeJump);

    private const string MinerFolder = "Assets/Audio/Miner/";
    public const string MinerCoinCollect = MinerFolder + nameof(MinerCoinCollect);
    public const string MinerCoinFly = MinerFolder + nameof(MinerCoinFly);
    public const string MinerLevelUp = MinerFolder + nameof(MinerLevelUp);
    public const string MinerMaxLevel = MinerFolder + nameof(MinerMaxLevel);
    public const string MinerIslandSwitch = MinerFolder + nameof(MinerIslandSwitch);

    private const string LuckyPoolFolder = "Assets/Audio/LuckyPool/";
    public const string LuckyPoolSnoutkinFrightened1 = LuckyPoolFolder + "SnoutkinFrightened1";
    public const string LuckyPoolSnoutkinFrightened2 = LuckyPoolFolder + "SnoutkinFrightened2";
    public const string LuckyPoolSnoutkinFrightened3 = LuckyPoolFolder + "SnoutkinFrightened3";
    public const string LuckyPoolPoolShowing = LuckyPoolFolder + "PoolShowing";
    public const string LuckyPoolBalloonBoom = LuckyPoolFolder + "BalloonBoom";
    public const string LuckyPoolGotSuperKey = LuckyPoolFolder + "GotSuperKey";

    private const string PetFolder = "Assets/Audio/Pet/";
    public const string PetBearLoot = PetFolder + nameof(PetBearLoot);
    public const string PetBirth = PetFolder + nameof(PetBirth);
    public const string PetCatAppear = PetFolder + nameof(PetCatAppear);
    public const string PetCatRetake = PetFolder + nameof(PetCatRetake);
    public const string PetDogFindCashking = PetFolder + nameof(PetDogFindCashking);
    public const string PetDogInview = PetFolder + nameof(PetDogInview);
    public const string PetEggBroke = PetFolder + nameof(PetEggBroke);
    public const string PetFeedEffect = PetFolder + nameof(PetFeedEffect);
    public const string PetSquirm = PetFolder + nameof(PetSquirm);
    public const string PetUpgrade = PetFolder + nameof(PetUpgrade);
    public const string PetZzz = PetFolder + nameof(PetZzz);

    private const string PetSkillFolder = "Assets/Audio/PetSkill/";
    public const string PetSkillBear = PetSkillFolder + nameof(PetSkillBear);
    public const string PetSkillCat = PetSkillFolder + nameof(PetSkillCat);
    public const string PetSkillDog = PetSkillFolder + nameof(PetSkillDog);

    private const string PetStoreFolder = "Assets/Audio/PetStore/";
    public const string PetStoreBoom = PetStoreFolder + "Boom";
    public const string PetStoreFly = PetStoreFolder + "Fly";
    public const string PetStoreLvUp = PetStoreFolder + "LvUp";
    public const string PetStoreOut = PetStoreFolder + "Out";
    public const string PetStorePick = PetStoreFolder + "Pick";
    public const string PetStoreSlotRollEffect = PetStoreFolder + "SlotRollEffect";
    public const string PetStoreThrow = PetStoreFolder + "Throw";
    public const string PetStoreWait = PetStoreFolder + "Wait";

    private const string PanelFolder = "Assets/Audio/Panel/";
    public const string PanelOpen = PanelFolder + nameof(PanelOpen);
    public const string PanelClose = PanelFolder + nameof(PanelClose);

    private const string TournamentFolder = "Assets/Audio/Tournament/";
    public const string TournamentScoreGain = TournamentFolder + nameof(TournamentScoreGain);

    private const string PassFolder = "Assets/Audio/Pass/";
    public const string PassLevelUpNum = PassFolder + nameof(PassLevelUpNum);
    public const string PassLevelUpIcon = PassFolder + nameof(PassLevelUpIcon);
    public const string PassBoostLight = PassFolder + nameof(PassBoostLight);
    public const string PassUnlock = PassFolder + nameof(PassUnlock);
    public const string PassProgressBar = PassFolder + nameof(PassProgressBar);

    private const string GuideFolder = "Assets/Audio/Guide/";
    public const string Guide = GuideFolder + nameof(Guide);
    public const string GuideBuildBtnAppear = GuideFolder + nameof(GuideBuildBtnAppear);
    public const string GuideOrbelleAppear = GuideFolder + nameof(GuideOrbelleAppear);
    public const string GuideWheelAppear = GuideFolder + nameof(GuideWheelAppear);

    private const string UnderAttackOrStoleFolder = "Assets/Audio/UnderAttackOrStole/";
    public const string UnderAttack = UnderAttackOrStoleFolder + nameof(UnderAttack);
    public const string UnderStole = UnderAttackOrStoleFolder + nameof(UnderStole);

    private const string HolidayPackageFolder = "Assets/Audio/HolidayPackage/";
    public const string HolidayPkgFinish = HolidayPackageFolder + nameof(HolidayPkgFinish);
    public const string HolidayPkgUnlock = HolidayPackageFolder + nameof(HolidayPkgUnlock);

    private const string FuncUnlockFolder = "Assets/Audio/FuncUnlock/";
    public const string FuncUnlock = FuncUnlockFolder + nameof(FuncUnlock);

    private const string SnoutkinBankFolder = "Assets/Audio/SnoutkinBank/";
    public const string SnoutkinBankBreak = SnoutkinBankFolder + nameof(SnoutkinBankBreak);

    private const string CoinMinerFolder = "Assets/Audio/CoinMiner/";
    public const string CoinMiner = CoinMinerFolder + nameof(CoinMiner);
    public const string CoinMinerBomb = CoinMinerFolder + nameof(CoinMinerBomb);
    public const string CoinMinerBombCountdown = CoinMinerFolder + nameof(CoinMinerBombCountdown);
    public const string CoinMinerCrash = CoinMinerFolder + nameof(CoinMinerCrash);
    public const string RewardUserProp = CoinMinerFolder + nameof(RewardUserProp);
    public const string CoinMinerFireFly = CoinMinerFolder + nameof(CoinMinerFireFly);
    public const string CoinMinerFireworkBurn = CoinMinerFolder + nameof(CoinMinerFireworkBurn);
    public const string CoinMinerFireworkHit = CoinMinerFolder + nameof(CoinMinerFireworkHit);
    public const string CoinMinerMapMove = CoinMinerFolder + nameof(CoinMinerMapMove);
    public const string CoinMinerShovel = CoinMinerFolder + nameof(CoinMinerShovel);

    private const string ClanFolder = "Assets/Audio/Clan/";
    public const string ClanChampionshipSettleLight = ClanFolder + nameof(ClanChampionshipSettleLight);
    public const string ClanChampionshipSettleDark = ClanFolder + nameof(ClanChampionshipSettleDark);

    private const string DungeonFolder = "Assets/Audio/Dungeon/";
    public const string Dungeon_HOME_BGM = DungeonFolder + "home_bgm";
    public const string Dungeon_BATTLE_BGM = DungeonFolder + "battle_bgm";
    public const string Dungeon_ATTACK_BOSS = DungeonFolder + "attack_boss";
    public const string Dungeon_ENTER_SCENE = DungeonFolder + "enter_scene";
    public const string Dungeon_SUMMON_BOSS = DungeonFolder + "summon_boss";
    public const string Dungeon_BOOS_WEAKEN = DungeonFolder + "boos_weaken";
    public const string Dungeon_BOOS_DYING = DungeonFolder + "boos_dying";
    public const string Dungeon_BOOS_WAKEUP = DungeonFolder + "boos_wakeup";
    public const string Dungeon_BOOS_FLYING = DungeonFolder + "boos_flying";
    public const string Dungeon_BOOS_RUNAWAY = DungeonFolder + "boos_runaway";
    public const string Dungeon_CANNON_RAGE = DungeonFolder + "cannon_rage";
    public const string Dungeon_GET_REWARD = DungeonFolder + "get_reward";
    public const string Dungeon_GET_PERFECT = DungeonFolder + "get_perfect";
    public const string Dungeon_DAMAGE_2X = DungeonFolder + "damage_2x";
    public const string Dungeon_DAMAGE_4X = DungeonFolder + "damage_4x";
    public const string Dungeon_BOSS_1_APPEAR = DungeonFolder + "boss_1_appear";
    public const string Dungeon_BOSS_2_APPEAR = DungeonFolder + "boss_2_appear";
    public const string Dungeon_ATTR_COMPARE_START = DungeonFolder + "attr_compare_start";
    public const string Dungeon_ATTR_COMPARE = DungeonFolder + "attr_compare";
    public const string Dungeon_ATTR_ANIM_MOVE = DungeonFolder + "attr_anim_move";
    public const string Dungeon_ATTR_CHANG = DungeonFolder + "attr_chang";
    public const string Dungeon_BOSS_SURRENDER = DungeonFolder + "boss_surrender";
    public const string Dungeon_BOSS_SNEER = DungeonFolder + "boss_sneer";
    public const string Dungeon_BOSS_UNDER_ATTACK = DungeonFolder + "boss_under_attack";
    public const string Dungeon_BOSS_DEAD = DungeonFolder + "boss_dead";
    public const string Dungeon_CANNON_JUMP = DungeonFolder + "cannon_jump";
    public const string Dungeon_PERFECT_EFFECT = DungeonFolder + "perfect_effect";

    private const string TreasureHuntFolder = "Assets/Audio/TreasureHunt/";
    public const string Bet_ChangeMultiple = TreasureHuntFolder + nameof(Bet_ChangeMultiple);
    public const string TreasureHuntRotate = TreasureHuntFolder + nameof(TreasureHuntRotate);
    public const string ButtonUp = TreasureHuntFolder + nameof(ButtonUp);
    public const string ButtonDown = TreasureHuntFolder + nameof(ButtonDown);
    public const string ButtonWheelStart = TreasureHuntFolder + nameof(ButtonWheelStart);
    public const string RollPrizeGrid = TreasureHuntFolder + nameof(RollPrizeGrid);

    private const string TreasureDrawFolder = "Assets/Audio/TreasureDraw/";
    public const string TreasureDrawStep = TreasureDrawFolder + "Step";
    public const string TreasureDrawLand = TreasureDrawFolder + "Land";
    public const string TreasureDrawGate = TreasureDrawFolder + "Gate";

    private const string SnoutkinPartyFolder = "Assets/Audio/SnoutkinParty/";
    public const string SnoutkinPartyWin = SnoutkinPartyFolder + "Win";
    public const string SnoutkinPartyStar = SnoutkinPartyFolder + "Star";

    private const string PuzzleFolder = "Assets/Audio/Puzzle/";
    public const string PuzzlePlace = PuzzleFolder + "Place";

    private const string ScratchCardFolder = "Assets/Audio/ScratchCard/";
    public const string ScratchCardScratch = ScratchCardFolder + "Scratch";

    private const string WishTreeFolder = "Assets/Audio/WishTree/";
    public const string WishTreeWish = WishTreeFolder + nameof(WishTreeWish);

    public static string GetPetToyAudio(int toyId) => $"Assets/Audio/PetToy/{toyId}";
    public static string GetPetFeedEngAudio(int petId) => $"Assets/Audio/PetFeed/Pet{petId}FeedEng";
    public static string GetPetFeedExpAudio(int petId, int petStatus) => $"Assets/Audio/PetFeed/Pet{petId}FeedExp{petStatus}";
    public static string GetPetTouchedAudio(int petId, int petStatus, int rnd) => $"Assets/Audio/PetTouched/Pet{petId}Touched{petStatus}{rnd}";
}
