using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What is asked about players and their frames. Web requests say nothing to the player: their callers look at "ret".
public sealed partial class UserInfoMgr
{
    private const int LookAtIsland = 6;

    public static IEnumerator RequestUserInfoData(int fuid, Action<JToken?>? callback) =>
        Request("userinfo/getData", new WebForm { { "fuid", fuid } }, callback);

    /// <summary>Sends only what is set.</summary>
    public static IEnumerator RequestUserInfoUpdate(string name, int cur_pic, int cur_flag, Action<JToken?>? callback)
    {
        var form = new WebForm();
        if (name.Length > 0)
            form.Add("name", name);
        if (cur_pic > 0)
            form.Add("cur_pic", cur_pic);
        if (cur_flag > 0)
            form.Add("cur_flag", cur_flag);
        return Request("userinfo/update", form, callback);
    }

    public static IEnumerator RequestUserOrbelleData(int puid, Action<JToken?>? callback) =>
        Request("userorbelle/get", new WebForm { { "puid", puid }, { "attackType", LookAtIsland } }, callback);

    public static IEnumerator RequestUserStatisticsInfo(int uid, Action<JToken?>? callback) =>
        Request("userTj/get", new WebForm { { "uid", uid } }, callback);

    private static IEnumerator Request(string path, WebForm form, Action<JToken?>? callback)
    {
        var operation = HTTP.SendRequest(path, form, processErrorCodeByDefault: false);
        yield return operation;
        callback?.Invoke(operation.GetJsonData());
    }

    public IEnumerator RequestPicFrameList(Action<List<PicFrameData>>? callback)
    {
        GamePictureFrameListRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.GamePictureFrameListReq, new GamePictureFrameListReq(),
            (_, message) => reply = message as GamePictureFrameListRsp);
        if (reply?.Head?.Code == 0)
            foreach (var info in reply.List)
                GetPicFrameInfo((int)info.ID)?.Update(info);
        else
            NetworkUtils.ReportFailure(reply?.Head);
        callback?.Invoke(picFrameDataList);
    }

    public static IEnumerator RequestChangePicFrame(int id, Action<bool>? callback)
    {
        PictureFrameChangeRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.PictureFrameChangeReq, new PictureFrameChangeReq { ID = id },
            (_, message) => reply = message as PictureFrameChangeRsp);
        bool isDone = reply?.Head?.Code == 0;
        if (!isDone)
            NetworkUtils.ReportFailure(reply?.Head);
        callback?.Invoke(isDone);
    }

    /// <summary>The player has seen the new frame.</summary>
    public static IEnumerator RequestChangeRed(int id, Action? callback)
    {
        PictureFrameRedRsp? reply = null;
        yield return GameSocket.SendProto((int)CMD.PictureFrameRedReq, new PictureFrameRedReq { ID = id },
            (_, message) => reply = message as PictureFrameRedRsp);
        if (reply?.Head?.Code == 0)
            callback?.Invoke();
        else
            NetworkUtils.ReportFailure(reply?.Head);
    }
}
