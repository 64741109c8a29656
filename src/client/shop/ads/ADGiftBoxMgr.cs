using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Two boxes that open for a film each, and then take a rest.</summary>
public sealed class ADGiftBoxMgr : MonoSingleton<ADGiftBoxMgr>
{
    /// <summary>None until the server has told about the boxes.</summary>
    public ADGiftBoxInfoData? GiftBoxData { get; private set; }

    internal static ADGiftBoxData? Activity => ActivityCenterMgr.Instance.GetActivityData(ActivityName.ADGiftBox) as ADGiftBoxData;

    public void GetADGiftBoxDetail(Action<JToken?>? callback) => StartRoutine(RequestGiftBoxDetail(callback));

    public IEnumerator RequestGiftBoxDetail(Action<JToken?>? callback) =>
        HTTP.Ask("videoAD/detail", new WebForm { { "name", SceneSubsidyNames.ADGiftBox1 } }, reply =>
        {
            var data = JsonUtils.GetJson(reply, "data");
            if (GiftBoxData is { } known)
                known.Parse(data);
            else if (data != null)
                GiftBoxData = new ADGiftBoxInfoData(data);
            callback?.Invoke(data);
        });

    /// <summary>Seconds until the box may be opened; 0 or less for now.</summary>
    public long GetCountTime(string boxName) => GiftBoxData?.ADGiftBOxDict.GetValueOrDefault(boxName)?.CountDowmTime() ?? 0;
}

/// <summary>The door to the boxes, with a red dot while one of them is ready.</summary>
public sealed class ADGiftBoxData : ActivityData
{
    protected override void SetOwnValues()
    {
        (ReportModule2ID, ReportModule3ID) = ("19", "0");
        ADGiftBoxMgr.Instance.GetADGiftBoxDetail(_ => UpdateNotice());
    }

    public void UpdateNotice()
    {
        if (IsShowNotice())
            EventCenter.Invoke(EventNames.ActivityDataRefresh, ID);
    }

    public override bool IsShowNotice() => ADGiftBoxMgr.Instance.GiftBoxData is { IsAnyReady: true };

    /// <summary>The boxes have no end.</summary>
    public override bool IsShowAble() => IsOnIsland();
    public override void HandleEntranceClick() => Jump(JumpType.ADGiftBox);
}
