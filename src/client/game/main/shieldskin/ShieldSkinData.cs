/*
 * Keeps the skins, collection stages and notices from the server's answers and applies changes of
 * status between answers. ParseData replaces all the lists, while RefreshShieldList replaces only
 * the skins. The queries compute their results from the lists at each call, so they follow a
 * change of status at once.
 */
namespace Snoutkin.Client;

/// <summary>
/// These numbers are compared with and written to the Status of the server's items, so they must
/// not be renumbered.
/// </summary>
public enum ShieldSkinStatus { Default = 0, Locked = 1, UnLocked = 2, Wearing = 3 }

/// <summary>All shield skins with what the player has of them, and what collecting them brings.</summary>
public sealed class ShieldSkinData
{
    public List<ShieldSkinItem> SkinItemDataList { get; private set; } = [];
    public List<ShieldSkinLevelReward> LeveRewardDataList { get; private set; } = [];
    public List<ShieldSkinPopupConfig> PopupCionfigDataList { get; private set; } = [];

    /// <summary>Whether the list of attack targets shows their shields.</summary>
    public bool NeedShowInFireList { get; private set; }

    public string BannerCDNPath { get; private set; } = "";

    /// <summary>None before the data has come, and after the worn skin was won once more.</summary>
    public ShieldSkinItem? CurrentWearSkin => SkinItemDataList.Find(static skin => skin.Has(ShieldSkinStatus.Wearing));

    public int AllShieldNum => SkinItemDataList.Count;
    public int UnlockShieldNum => SkinItemDataList.Count(static skin => skin.IsOwned());

    public ShieldSkinItem? Find(int skinID) => SkinItemDataList.Find(skin => skin.ID == skinID);

    public void ParseData(ShieldSkinInfoRsp rsp)
    {
        SkinItemDataList = [.. rsp.ShieldSkins];
        LeveRewardDataList = [.. rsp.LevelRewards];
        PopupCionfigDataList = [.. rsp.PopupConfigs];
        (NeedShowInFireList, BannerCDNPath) = (rsp.NeedShowInFireList, rsp.BgCDNPath);
    }

    /// <summary>
    /// The items are replaced too, so whoever kept one from before holds an outdated status.
    /// Returns this so that RequestWearSkin can go on with OnWearSkin.
    /// </summary>
    public ShieldSkinData RefreshShieldList(IEnumerable<ShieldSkinItem> list)
    {
        SkinItemDataList = [.. list];
        return this;
    }

    public void OnWearSkin(int skinID)
    {
        // The old skin is taken off first. If skin 1 were set to Wearing while 3 is still worn,
        // CurrentWearSkin could find 1 and take that off instead.
        CurrentWearSkin?.Set(ShieldSkinStatus.UnLocked);
        Find(skinID)?.Set(ShieldSkinStatus.Wearing);
    }

    public void OnGetSkin(int skinID) => Find(skinID)?.Set(ShieldSkinStatus.UnLocked);

    public void OnGainShieldSkin(RewardItemData reward)
    {
        if (Find(reward.SubKey) is not { } skin)
            return;
        skin.Set(ShieldSkinStatus.UnLocked);
        skin.ObtainedTime = Global.UserData.ServerTime;
    }

    public ShieldSkinLevelReward? GetCurrentLeveStage() => LeveRewardDataList.Find(static stage => !stage.IsReceived);
    /// <summary>
    /// Looks only at the last stage, which relies on stages being claimed in list order. An empty
    /// list counts as finished.
    /// </summary>
    public bool IsFinishAllStageReward() => LeveRewardDataList is [] or [.., { IsReceived: true }];
    /// <summary>
    /// With 5 skins owned and open stages at 5 and 8, the stage at 5 makes this true; with 4 owned
    /// it is false.
    /// </summary>
    public bool IsNeedRequestStageReward() => LeveRewardDataList.Exists(stage => stage.Num <= UnlockShieldNum && !stage.IsReceived);

    /// <summary>
    /// Stages are matched by Level and marked in the own list; a level that is not in it is
    /// skipped.
    /// </summary>
    public void OnStageRewardRecived(IEnumerable<ShieldSkinLevelReward> passStage)
    {
        foreach (var passed in passStage)
            if (LeveRewardDataList.Find(stage => stage.Level == passed.Level) is { } stage)
                stage.IsReceived = true;
    }
}

/// <summary>The status travels as a number.</summary>
public static class ShieldSkinItemExtensions
{
    public static bool Has(this ShieldSkinItem skin, ShieldSkinStatus status) => skin.Status == (int)status;
    /// <summary>
    /// The worn skin counts as owned; Default does not, nor does Locked.
    /// </summary>
    public static bool IsOwned(this ShieldSkinItem skin) => skin.Has(ShieldSkinStatus.UnLocked) || skin.Has(ShieldSkinStatus.Wearing);
    public static void Set(this ShieldSkinItem skin, ShieldSkinStatus status) => skin.Status = (int)status;
}
