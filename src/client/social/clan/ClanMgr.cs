using System.Collections;

namespace Snoutkin.Client;

/// <summary>The player's clan, and everything that is asked of the server about clans.</summary>
public sealed partial class ClanMgr : MonoSingleton<ClanMgr>
{
    public const string SocialIcon = "<quadType=image id=clanIcon assetId=ClanScore assetType=dynamical w=40 h=40/>";

    /// <summary>None until the server has told about it.</summary>
    public ClanData? SelfClanData { get; private set; }

    /// <summary>The one looked at last, whosever it is.</summary>
    public ClanData? CheckClanData { get; private set; }
    public ClanConfig Config { get; } = new();
    public Pb.FamilyNewRankRewardConfigAry? FamilyRankRewardConfigAry { get; private set; }
    public Pb.FamilyNewLevelConfigAry? FamilyLevelConfigAry { get; private set; }
    public SnoutkinFamilyEventScoreConfigAry? FamilyEventScoreConfigAry { get; private set; }

    /// <summary>Somebody has asked to join since the applications were last looked at. It is no news for members who cannot answer.</summary>
    public bool HadNewApply { get => field && Global.UserData.FamilyPosition <= (int)ClanPosition.ViceChief; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnLoginSuccess),
        (EventNames.MoneyChanged, OnMoneyChangeHandler),
        (EventNames.AnswerLost, _ => StartRoutine(UserInfoMgr.RequestUserInfoData(Global.UserData.Uid, FollowMembership))),
    ];

    private void OnLoginSuccess(object? _)
    {
        _lastMoney = Global.UserData.Money.Value;
        LoadTaskInfo();
        GetClanConfig(null);
        if (Global.UserData.FamilyId != 0)
            GetClanTask(Global.UserData.FamilyId, null);
    }

    /// <summary>The levels are needed first: by them the clan's bar is drawn.</summary>
    public IEnumerator LoadConfig()
    {
        yield return ConfigCenterMgr.Instance.RequestConfig<Pb.FamilyNewRankRewardConfigAry>(ConfigKeys.FamilyNewRankRewardConfig, table => FamilyRankRewardConfigAry = table);
        yield return ConfigCenterMgr.Instance.RequestConfig<Pb.FamilyNewLevelConfigAry>(ConfigKeys.FamilyNewLevelConfig, table =>
        {
            FamilyLevelConfigAry = table;
            SelfClanData?.SetUpgradeActiveness();
        });
        yield return ConfigCenterMgr.Instance.RequestConfig<SnoutkinFamilyEventScoreConfigAry>(ConfigKeys.SnoutkinFamilyEventScoreConfig, table => FamilyEventScoreConfigAry = table);
    }
}
