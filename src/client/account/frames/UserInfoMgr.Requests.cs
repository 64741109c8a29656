/*
 * Builds the requests about players and frames and returns each as a coroutine for the caller to
 * run. Web replies go to the callback as they came, possibly null, and change nothing here. The
 * frame list is the one reply that writes into shared state: it updates the entries of
 * picFrameDataList, so the catalogue has to be loaded before it.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// What is asked about players and their frames. Web requests say nothing to the player: their callers look at "ret".
public sealed partial class UserInfoMgr
{
    private const int LookAtIsland = 6;

    public static IEnumerator RequestUserInfoData(int fuid, Action<JToken?>? callback) =>
        HTTP.Ask("userinfo/getData", new WebForm { { "fuid", fuid } }, (_, reply) => callback?.Invoke(reply), isTold: false);

    /// <summary>Sends only what is set. The first picture has the number 0.</summary>
    public static IEnumerator RequestUserInfoUpdate(string name, int cur_pic, int cur_flag, Action<JToken?>? callback)
    {
        var form = new WebForm();
        // Values outside the range are left out of the form: "", -1 and 5 send cur_flag alone, "",
        // 0 and 0 send cur_pic alone. The name must not be null.
        if (name.Length > 0)
            form.Add("name", name);
        if (cur_pic >= 0)
            form.Add("cur_pic", cur_pic);
        if (cur_flag > 0)
            form.Add("cur_flag", cur_flag);
        return HTTP.Ask("userinfo/update", form, (_, reply) => callback?.Invoke(reply), isTold: false);
    }

    public static IEnumerator RequestUserOrbelleData(int puid, Action<JToken?>? callback) =>
        HTTP.Ask("userorbelle/get", new WebForm { { "puid", puid }, { "attackType", LookAtIsland } }, (_, reply) => callback?.Invoke(reply), isTold: false);

    public static IEnumerator RequestUserStatisticsInfo(int uid, Action<JToken?>? callback) =>
        HTTP.Ask("userTj/get", new WebForm { { "uid", uid } }, (_, reply) => callback?.Invoke(reply), isTold: false);

    public IEnumerator RequestPicFrameList(Action<List<PicFrameData>>? callback) =>
        GameSocket.Ask<GamePictureFrameListRsp>(CMD.GamePictureFrameListReq, new GamePictureFrameListReq(), reply =>
        {
            // Entries are changed in place, so whoever holds one sees the new state. Ids that the
            // catalogue lacks are skipped, and frames missing from the reply keep what they had.
            foreach (var info in reply?.List ?? [])
                GetPicFrameInfo((int)info.ID)?.Update(info);
            callback?.Invoke(picFrameDataList);
        });

    /// <summary>
    /// Changes nothing locally: the id that is worn is set by WearPicFrame.
    /// </summary>
    public static IEnumerator RequestChangePicFrame(int id, Action<bool>? callback) =>
        GameSocket.Ask<PictureFrameChangeRsp>(CMD.PictureFrameChangeReq, new PictureFrameChangeReq { ID = id }, reply => callback?.Invoke(reply != null));

    /// <summary>The player has seen the new frame.</summary>
    public static IEnumerator RequestChangeRed(int id, Action? callback) =>
        GameSocket.Take<PictureFrameRedRsp>(CMD.PictureFrameRedReq, new PictureFrameRedReq { ID = id }, _ => callback?.Invoke());
}
