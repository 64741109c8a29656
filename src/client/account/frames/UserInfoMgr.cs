using System.Collections;

namespace Snoutkin.Client;

/// <summary>Knows the local player's picture frames, and changes the one that is worn.</summary>
public sealed partial class UserInfoMgr : MonoSingleton<UserInfoMgr>
{
    /// <summary>Frames that end.</summary>
    public static readonly int[] exculdePicFrameIds =
        [PicFrameData.ClanChampionshipFirstId, PicFrameData.ClanChampionshipSecondId, PicFrameData.ClanChampionshipThirdId];

    private SnoutkinPictureFrameConfigAry? _picFrameConfigAry;

    /// <summary>All frames there are, as the table orders them.</summary>
    public List<PicFrameData> picFrameDataList { get; } = [];

    /// <summary>Whom the player has asked to be friends since the login.</summary>
    public Dictionary<int, bool> SendAddReqList { get; } = [];

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnEnterMainScene),
        (EventNames.ChangePicFrame, OnChangePicFrame),
        (EventNames.DelFriendEvent, uid => SendAddReqList.Remove(Convert.ToInt32(uid, System.Globalization.CultureInfo.InvariantCulture))),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        StartRoutine(WatchExpiry());
    }

    private void OnEnterMainScene(object? _) => StartRoutine(LoadCatalogue());

    private IEnumerator LoadCatalogue()
    {
        yield return ConfigCenterMgr.Instance.RequestConfig(ConfigKeys.SnoutkinPictureFrameConfig, OnPicFrameConfig, static () => { });
        yield return RequestPicFrameList(null);
        yield return AvatarFrameAssetsMgr.Instance.PreloadAvatarFrame();
    }

    private void OnPicFrameConfig(object table)
    {
        if (table is not SnoutkinPictureFrameConfigAry config)
            return;
        _picFrameConfigAry = config;
        picFrameDataList.Clear();
        picFrameDataList.AddRange(_picFrameConfigAry.Ary.Select(static row => new PicFrameData(row)));
    }

    /// <summary>Asks the server again and hands the list over, also when it did not answer.</summary>
    public void GetPicFrameAll(Action<List<PicFrameData>>? callback) => CoroutineProxy.Start(RequestPicFrameList(callback));

    public bool GetRedDot() => picFrameDataList.Exists(static frame => frame.IsRed);
    public bool IsOwnPicFrame(int id) => picFrameDataList.Exists(frame => frame.Id == id && frame.IsUnLocked);
    public PicFrameData? GetPicFrameInfo(int id) => picFrameDataList.Find(frame => frame.Id == id);

    private void OnChangePicFrame(object? id)
    {
        if (id is int frameId && frameId != Global.UserData.PicFrameId)
            StartRoutine(RequestChangePicFrame(frameId, _ => WearPicFrame(frameId)));
    }

    /// <summary>The reason for the change lies with the server already, so a refusal does not hold it up.</summary>
    private static void WearPicFrame(int frameId)
    {
        Global.UserData.PicFrameId = frameId;
        EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.PicFrame, frameId));
        EventCenter.Invoke(EventNames.PicFrameDataChange);
    }

    /// <summary>A frame that ends while it is worn is taken off in that very second.</summary>
    private IEnumerator WatchExpiry()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            int worn = Global.UserData.PicFrameId;
            if (exculdePicFrameIds.Contains(worn) && picFrameDataList.Exists(frame => frame.Id == worn && frame.LeftTime == 0))
                EventCenter.Invoke(EventNames.ChangePicFrame, 0);
        }
    }
}
