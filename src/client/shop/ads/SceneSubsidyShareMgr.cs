/*
 * Loads which share buttons each place offers, and runs a share from the offer to the reward.
 * RequestShareViewConfig fills the dictionary from the settings table. Show either shares at once
 * or opens the share window, which calls back into Share with its own closing step. After a
 * successful share the server is asked for the reward, and its answer reaches the caller's
 * callback.
 */
using System.Collections;

namespace Snoutkin.Client;

public enum ShareViewButtonType { None = 0, Facebook = 1, Messenger = 2 }

/// <summary>Which ways to share one place offers, and beside which of them the reward is shown.</summary>
public sealed class ShareViewConfigData(Pb.ShareViewConfig row)
{
    /// <summary>
    /// Translates the scene ids of the table into subsidy names; an id that is not listed here ends
    /// up as the empty name.
    /// </summary>
    private static readonly Dictionary<string, string> s_scenes = new()
    {
        ["Destoryed"] = SceneSubsidyNames.FireDefense, ["WantedFire"] = SceneSubsidyNames.WantedFire, ["SnowBallNotEnough"] = SceneSubsidyNames.SnowBallNotEnough,
        ["DungeonGunNotEnough"] = SceneSubsidyNames.DungeonGunNotEnough, ["WheelMinCoin"] = SceneSubsidyNames.ZpMinMoney,
        ["WheelMaxCoin"] = SceneSubsidyNames.ZpMaxMoney, ["StealCk"] = SceneSubsidyNames.StealCk, ["FindIsland"] = SceneSubsidyNames.FindIsland,
    };

    public string SceneName { get; } = s_scenes.GetValueOrDefault(row.SceneId ?? "", "");
    /// <summary>
    /// A tag of "1|2|x" gives Facebook and Messenger, since unknown pieces become None and are
    /// dropped; a null or empty tag gives an empty list.
    /// </summary>
    public List<ShareViewButtonType> ButtonTypes { get; } = [.. (row.Tag ?? "").Split('|').Select(Read).Where(static type => type != ShareViewButtonType.None)];
    /// <summary>
    /// Despite its name the column holds a button's number, not a yes or no: "2" puts the reward
    /// beside Messenger.
    /// </summary>
    public ShareViewButtonType RewardButtonType { get; } = Read(row.HasReward);

    private static ShareViewButtonType Read(string? number) => number switch
    {
        "1" => ShareViewButtonType.Facebook,
        "2" => ShareViewButtonType.Messenger,
        _ => ShareViewButtonType.None,
    };
}

/// <summary>One offer to share something for a reward.</summary>
/// <param name="Callback">As that of a film: whether it was declined, whether there was a reward, and the answer.</param>
public sealed record SceneSubsidyShareViewParam(SceneSubsidyData Data, Action<bool, bool, object?>? Callback);

/// <summary>Gives a place's reward for a share instead of a film.</summary>
public sealed class SceneSubsidyShareMgr : MonoSingleton<SceneSubsidyShareMgr>
{
    private Dictionary<string, ShareViewConfigData> _shareViewConfigDataDict = [];

    /// <summary>
    /// ToDictionary throws on a repeated key, so rows are grouped by name first and the last row of
    /// a name wins.
    /// </summary>
    public IEnumerator RequestShareViewConfig() => ConfigCenterMgr.Instance.RequestConfig<Pb.ShareViewConfigAry>(ConfigKeys.ShareViewConfig, table =>
        _shareViewConfigDataDict = table.ary.Select(static row => new ShareViewConfigData(row)).GroupBy(static data => data.SceneName).ToDictionary(static group => group.Key, static group => group.Last()));

    /// <summary>
    /// Hands out the present dictionary itself; a later load puts a new one in its place, so a kept
    /// reference grows stale.
    /// </summary>
    public Dictionary<string, ShareViewConfigData> GetShareViewConfigDataDict() => _shareViewConfigDataDict;

    public void Show(SceneSubsidyData data, Action<bool, bool, object?>? callback)
    {
        var param = new SceneSubsidyShareViewParam(data, callback);
        // This place has no window of its own for sharing, so the share starts directly and there
        // is nothing to close afterwards.
        if (data.Name == SceneSubsidyNames.FindIsland)
            Share(param, ShareWay.Dialogue, null);
        else
            UIManager.Open(WinID.SceneSubsidyShareView, param, isShared =>
            {
                // A null result counts as declined. After a share the window closes with true, and
                // the callback then comes from Share, so it is not called here a second time.
                if (isShared == null)
                    callback?.Invoke(true, false, null);
            });
    }

    public void Share(SceneSubsidyShareViewParam param, ShareWay way, Action? shareSuccCallback) =>
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareType.None, ShareOpenType.Auto, way, result =>
        {
            // A failed share calls neither callback, which leaves the share window open for
            // another try.
            if (!result.IsSucc)
                return;
            // Runs before the server is asked, so the window closes without waiting for the
            // reward.
            shareSuccCallback?.Invoke();
            StartRoutine(SceneSubsidyMgr.Instance.RequestReward(param.Data, false, (isSucc, reply) => param.Callback?.Invoke(false, isSucc, reply)));
        }));
}
