/*
 * Lists the keys under which events are tracked. AdjustEventTracker.TrackEvent looks a key up in
 * the configured events and drops it silently if it has no token, so a changed value must be
 * changed in the configuration too.
 */
namespace Snoutkin.Client;

/// <summary>What the attribution service may hear of.</summary>
public static class GameTrackerEventName
{
    /// <summary>
    /// With nameof, renaming the constant also changes the key.
    /// </summary>
    public const string First_Open = nameof(First_Open);
    /// <summary>
    /// Written out because a C# name cannot begin with a digit.
    /// </summary>
    public const string Track_Launch = "1_Launch";
    public const string Track_LoginScene = "2_LoginScene";
    public const string Track_CheckUpdate = "3_CheckUpdate";
    public const string Track_CheckUpdateEnd = "4_CheckUpdateEnd";
    public const string Track_StartLogin = "5_StartLogin";
    public const string Track_LoginOk = "6_LoginOk";
    public const string Track_MainScene = "7_MainScene";
    public const string CompletedRegistration = nameof(CompletedRegistration);
    public const string AchievedLevel = nameof(AchievedLevel);
    /// <summary>
    /// Sent at a login one full day after registration, from 86,400 to 172,799 seconds.
    /// </summary>
    public const string D2Retention = nameof(D2Retention);
    /// <summary>
    /// Sent after six full days, from 518,400 to 604,799 seconds.
    /// </summary>
    public const string D7Retention = nameof(D7Retention);
    public const string Invite = nameof(Invite);
    public const string JoinedGroup = nameof(JoinedGroup);
    /// <summary>
    /// Like CompletedRegistration, this event gets the player's id added as "userid" unless the
    /// caller has set one.
    /// </summary>
    public const string Login = nameof(Login);
    public const string Messenger = nameof(Messenger);

    /// <summary>With the island's number behind it.</summary>
    public const string PassIsland = "PassIsland_";
    public const string Request = nameof(Request);
    public const string InAppPurchase = "In_App_Purchase";
    public const string SERVERDEF1 = nameof(SERVERDEF1);
    public const string SERVERDEF2 = nameof(SERVERDEF2);
    public const string VideoAD = nameof(VideoAD);
}
