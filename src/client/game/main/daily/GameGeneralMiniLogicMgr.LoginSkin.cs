using System.Collections;

namespace Snoutkin.Client;

// The login window's dress: the server names it, the next start wears it.
public sealed partial class GameGeneralMiniLogicMgr
{
    private const string loginSkinKey = "loginView";

    private string _loginSkinId = "";

    /// <summary>The skin for the login window lies on this device in full.</summary>
    public bool isSkinDownloadSucc { get; private set; }

    /// <summary>What the server chose at the last login, for the next start. Names that could lead elsewhere count as none.</summary>
    public string LoginSkinId
    {
        get
        {
            if (_loginSkinId.Length == 0)
                LoginSkinId = DevicePrefs.GetString(PrefsKeys.LoginViewSkinId);
            return _loginSkinId;
        }
        set => _loginSkinId = FileNames.IsPlain(value) ? value : "";
    }

    public string GetLoginSkeletonName()
    {
        Debug.Log($"{logTag} GetLoginSpineName _loginSkinId: {LoginSkinId}");
        return "remote_loginview_" + LoginSkinId;
    }

    /// <summary>Its season may have ended since the last login.</summary>
    private static bool IsLoginSkinOver => long.TryParse(DevicePrefs.GetString(PrefsKeys.LoginViewSkinEnd), out long end) && end > 0 && end <= NewDays.LocalTimeStamp;

    /// <summary>At the start only what is already here is used: nobody waits for a picture.</summary>
    public IEnumerator GetLoginViewSkin()
    {
        if (LoginSkinId.Length == 0 || IsLoginSkinOver || !AssetBundleManager.Instance.IsFileExist(GetLoginSkeletonName()))
            yield break;
        yield return Download(GetLoginSkeletonName(), 0, isOk => isSkinDownloadSucc = isOk);
    }

    public void CheckAndDownloadSkin() => StartRoutine(CheckLoginSkin());

    private IEnumerator CheckLoginSkin()
    {
        yield return Wait.Until(static () => SkinUIMgr.Instance.Data.IsLoad);
        _loginSkinId = "";
        DevicePrefs.SetString(PrefsKeys.LoginViewSkinId, SkinUIMgr.Instance.GetSkinName(loginSkinKey));
        DevicePrefs.SetString(PrefsKeys.LoginViewSkinEnd, SkinUIMgr.Instance.Data.GetSkinEnd(loginSkinKey).ToString(System.Globalization.CultureInfo.InvariantCulture));
        DevicePrefs.Save();
        Debug.Log($"{logTag} GetSkinName _loginSkinId:{LoginSkinId}");
        if (LoginSkinId.Length == 0)
            yield break;
        string name = GetLoginSkeletonName();
        Debug.Log($"{logTag} loginspineName: {name}");
        if (AssetBundleManager.Instance.IsFileExist(name))
            yield break;
        Debug.Log($"{logTag} DownloadRemoteFile:{name}");
        AssetBundleManager.Instance.DownloadRemoteFile(new DownLoadFileInfo(name, null, null, 0, 3));
    }
}
