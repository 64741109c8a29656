/*
 * Derives the texts and the icon of a record from its ID, handles taps on its entrance and fetches
 * its skin. Texts are looked up under keys that end in the ID, and subclasses override what
 * differs. A tap runs through OnEntranceClick, which reports it, calls the overridable
 * HandleEntranceClick and then clears the marks that Parse has counted. Parse also starts
 * PreLoadSkin, whose coroutine waits for the skin data before it downloads.
 */
using System.Collections;

namespace Snoutkin.Client;

// How it looks, what it is called, and what a tap does.
public partial class ActivityData
{
    private const string LogTag = "Activity:";

    /// <summary>
    /// A record without an end has timestamp 0 and so a negative LeftSecond, and would read as over
    /// here. Ask IsShowLeftSecond first, as TimeTextOf does.
    /// </summary>
    public virtual string RemainTimeText => LeftSecond < 1 ? HasOverTips
        : StringUtils.FormatLanguage("ActivityCenter.Act.RemainTime.Tips", StringUtils.SecondToHMS(LeftSecond));

    public string HasOverTips => StringUtils.FormatLanguage("ActivityCenter.Time.HasOver",
        Language.GetText("Activity.Name." + ID, true) is { Length: > 0 } name ? name : GetName());

    public virtual string GetName() => Language.GetText("MainEntrance.EntranceName." + ID, true) is { Length: > 0 } name
        ? name : Language.GetText("Activity.Name." + ID, true);

    public virtual string GetDetailTitle() => Language.GetText("ActivityCenter.Act.Title." + ID, true);
    public virtual string GetDetailDesc() => Language.GetText("ActivityCenter.Act.Desc." + ID, true);
    public virtual string GetHelpContent() => ConfigData?.HelpContentKey is { Length: > 0 } key ? Language.GetText(key, true) : "";
    public virtual bool IsHideCenterPanelBottomDesc() => false;

    /// <summary>The picture in the activity centre, if the run brings none of its own.</summary>
    public virtual string BannerName => ID;

    public virtual Sprite? GetIconSprite() => DefaultIcon(ID);

    /// <summary>Some entrances have their picture in the common atlas, most in that of the activities.</summary>
    public static Sprite? DefaultIcon(string key) =>
        Global.Assets.CommonAtlas?.Get("ActivityIcon_" + key) ?? Global.Assets.GetActivityIsonSprite("ActivityIcon_" + key);

    public void OnEntranceClick()
    {
        Debug.Log(LogTag + ID + " EntranceClicked!");
        ActionReport();
        // The door goes a moment after the end.
        if (IsShowLeftSecond && LeftSecond < 1 && !IsActive)
            TopTip.Show(HasOverTips);
        else
            HandleEntranceClick();
        // Clears only the counted marks; IsNotice stays true as long as the kind's IsShowNotice
        // says so.
        _noticeNum = 0;
        RefreshNoticeStatus();
        EventCenter.Invoke(EventNames.MainEntranceItemClick, ID);
    }

    public virtual void OnActCenterEntranceClick()
    {
        Debug.Log(LogTag + ID + " OnActivityEntranceClick!");
        ActionReport();
    }

    /// <summary>Opens the feature.</summary>
    public virtual void HandleEntranceClick() { }

    protected static void Jump(JumpType type, object? param = null) =>
        CoroutineProxy.Start(JumpInfoHelper.Jump(type, JumpFormType.MainEntrance, param));

    public void ActionReport()
    {
        // "0" is the default of ReportModule2ID, so a kind that sets no value of its own reports
        // nothing.
        if (ReportModule2ID != "0")
            ReportHelper.ReportUserAction(new ReportData_UserAction(ReportModule1ID, ReportModule2ID, ReportModule3ID, "16"));
    }

    public void PreLoadSkin()
    {
        if (SkinName.Length == 0)
            return;
        CoroutineProxy.Start(PreloadSkinHandler());
        // Stored at once, while the coroutine asks for the skin name of this ID only after its
        // delay.
        SkinUIMgr.Instance.SetActSkinNameCfg(ID, SkinName);
    }

    private IEnumerator PreloadSkinHandler()
    {
        var skins = SkinUIMgr.Instance;
        yield return Wait.Until(() => skins.Data.IsLoad);
        // Records come all at once; their downloads should not.
        yield return Yielders.GetWaitForSeconds(1 + Random.Shared.NextSingle() * 4);
        if (ID == ActivityName.MagicTree && skins.CheckSkinValid(SkinName))
        {
            // Takes what follows the first underscore: "tree_12" gives "12". Without one IndexOf
            // gives -1, the start becomes 0 and the whole name is used.
            string skinId = SkinName[(SkinName.IndexOf('_') + 1)..];
            MagicTreeAssetsMgr.Instance.SkinId = skinId;
            Debug.Log("MagicTreeAssetsMgr.Instance.SkinId: " + skinId);
            yield return MagicTreeAssetsMgr.Instance.DownloadMagicTreeSkin(skinId, null, 100, 3);
        }
        else if (skins.GetSkinName(ID).Length > 0)
        {
            // A magic tree skin that fails CheckSkinValid can land here too.
            CoroutineProxy.Start(skins.GetSkinType(ID) == SkinUISkinType.AssetBundle ? skins.DownloadSkinUIBundle(ID) : skins.DownloadSkinUIImage(ID));
        }
    }
}
