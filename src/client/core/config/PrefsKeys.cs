/*
 * Names the entries under which features keep values in the settings store. Keys of the first
 * group go to DevicePrefs as they stand and hold one value for the device; those of the last group
 * go through UserPrefs, which appends the player's uid. Using the wrong class for a key reads a
 * different entry and so yields the default. The text of a key is what lies on players' devices:
 * changing it leaves the old value behind unread.
 */
namespace Snoutkin.Client;

/// <summary>Keys of the settings store that several features share.</summary>
public static class PrefsKeys
{
    // One value for the whole device.
    public const string RemoteConfigSignPrefKey = "Patch.RemoteConfigSign";
    /// <summary>
    /// The text is taken from the constant's name, here and wherever nameof stands, so renaming the
    /// constant also changes the stored key.
    /// </summary>
    public const string AutoLoginType = nameof(AutoLoginType);
    public const string Language = "User.Language";
    public const string DeviceUniqueIdentifierKey = "_DeviceUniqueIdentifier_";
    public const string HublineDeviceId = "__TK_DEVICE_ID__";
    /// <summary>
    /// Read by GameConfig.DeviceToken when the native side returns an empty token.
    /// </summary>
    public const string DeviceToken = nameof(DeviceToken);
    /// <summary>
    /// Emptied by GameConfig.NewGuest unless the build type in force is Release.
    /// </summary>
    public const string GuestToken = nameof(GuestToken);
    public const string ClientToken = nameof(ClientToken);
    public const string LoginToken = nameof(LoginToken);
    /// <summary>
    /// Settings does not use this key or the next: it stores its switches as "musicOff" and
    /// "soundOff".
    /// </summary>
    public const string SettingMusicSwitchValue = nameof(SettingMusicSwitchValue);
    public const string SettingSoundSwitchValue = nameof(SettingSoundSwitchValue);
    public const string LastEnterMapOrMinerType = nameof(LastEnterMapOrMinerType);
    /// <summary>
    /// A format pattern: {0} has to be filled in before the text is used as a key.
    /// </summary>
    public const string ChatTipActive = "ChatTipActive{0}";
    public const string SpeakerTip = "{0}SpeakerTip";
    public const string RegisterDate = "DeviceRegisterDate";
    public const string UID = "User.uid";
    public const string Fps = nameof(Fps);
    /// <summary>
    /// 1 makes GameCommandLog open the viewer again when it restores its state.
    /// </summary>
    public const string Logger = "GameLogger";
    public const string LanguageSelector = "Debug.LanguageSelector";
    public const string OpeningOffers = nameof(OpeningOffers);
    public const string OpenOrders = nameof(OpenOrders);
    public const string PayExchangeConfirmFlag = nameof(PayExchangeConfirmFlag);
    /// <summary>
    /// Holds the number of a CgiType, so the numbers of that enum must stay as they are. An absent
    /// entry or 0 means the build's own type.
    /// </summary>
    public const string GameCgiType = nameof(GameCgiType);
    public const string AgreedPolicy = nameof(AgreedPolicy);
    /// <summary>
    /// Written together with IsAliIos by the platform command, which sets at most one of the two to
    /// 1.
    /// </summary>
    public const string IsTwIos = nameof(IsTwIos);
    public const string IsAliIos = nameof(IsAliIos);
    /// <summary>
    /// Holds the UTC time in milliseconds at which a new guest was asked for, as text.
    /// </summary>
    public const string NewGuestUid = "new_guest_uid";
    /// <summary>
    /// A whole address, used while the type in force is Develop. It survives a change to another
    /// type, so a plain "dev" later finds it again.
    /// </summary>
    public const string DevelopCgi = nameof(DevelopCgi);
    public const string SnoutkinBankRedDot = nameof(SnoutkinBankRedDot);
    public const string SnoutkinBankPopup = nameof(SnoutkinBankPopup);
    public const string SnoutkinBankFull = nameof(SnoutkinBankFull);
    public const string CoinMinerRedDot = nameof(CoinMinerRedDot);
    public const string LoginViewSkinId = nameof(LoginViewSkinId);
    public const string LoginViewSkinEnd = nameof(LoginViewSkinEnd);
    public const string WheelSkinId = nameof(WheelSkinId);
    public const string PlayButtonSkinId = nameof(PlayButtonSkinId);
    public const string SetBlastId = nameof(SetBlastId);
    public const string SVIPRedDot = nameof(SVIPRedDot);
    public const string SVIP = nameof(SVIP);
    public const string ClanChampionshipRedDot = nameof(ClanChampionshipRedDot);
    public const string LocalCachedAccessToken = nameof(LocalCachedAccessToken);

    /// <summary>Where the system side of a phone keeps the push token; no key of this store.</summary>
    public const string LocalDeviceToken = "DEVICE_TOKEN";

    // One value for each player: read and written with UserPrefs.
    public const string DialyRedDotNotice = nameof(DialyRedDotNotice);
    /// <summary>
    /// Separate from Settings.vibrate, which keeps one value for the device under "vibrate".
    /// </summary>
    public const string SettingVibrationSwitchValue = nameof(SettingVibrationSwitchValue);
    public const string ShareToggleExposureCount = nameof(ShareToggleExposureCount);
    public const string MagicTreeFriendRedDotNotice = nameof(MagicTreeFriendRedDotNotice);
    public const string BetCurrentMultiple = nameof(BetCurrentMultiple);
    public const string GoldCardExchageEndTime = nameof(GoldCardExchageEndTime);
    public const string HolidayPackageAutoPopTimes = nameof(HolidayPackageAutoPopTimes);
    public const string AutoSpinGuideInfo = nameof(AutoSpinGuideInfo);
    public const string AutoLoginAuthCode = nameof(AutoLoginAuthCode);
    public const string TreasureHuntBetUniqueID = nameof(TreasureHuntBetUniqueID);
    /// <summary>
    /// Shares its beginning with the key above, yet they cannot clash: here the uid's digits follow
    /// directly, there letters do.
    /// </summary>
    public const string TreasureHuntBet = nameof(TreasureHuntBet);
    public const string TreasureHuntMaxBet = nameof(TreasureHuntMaxBet);
    public const string DailyPackageImpressionsCount = nameof(DailyPackageImpressionsCount);
    public const string ClanChampionshipSettleView = nameof(ClanChampionshipSettleView);
    public const string NewWheelEventRedDot = nameof(NewWheelEventRedDot);
    public const string NewWheelEventRankRedDot = nameof(NewWheelEventRankRedDot);
    public const string SnoutkinPartyRedDot = nameof(SnoutkinPartyRedDot);
    public const string ShieldSkinStageRecordNum = nameof(ShieldSkinStageRecordNum);
    public const string ShieldSkinPopRecord = nameof(ShieldSkinPopRecord);
    public const string ShieldSkinRed = nameof(ShieldSkinRed);
    public const string HasAllIslands = nameof(HasAllIslands);
}
