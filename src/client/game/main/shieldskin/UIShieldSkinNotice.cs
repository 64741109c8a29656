/*
 * Fills a notice about one skin from the config handed to Show. The name goes by SkinID, while
 * texts and pictures go by UniqueID; each picture is looked up by its key in Load, and at the end
 * the manager is told which notice was shown.
 */
namespace Snoutkin.Client;

/// <summary>News about a skin, shown for some days.</summary>
public sealed class UIShieldSkinNotice : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Ribbon/Title")] private Text _nameText = null!;
    [Child("Panel/Content/Desc1")] private Text _descText1 = null!;
    [Child("Panel/Content/Desc2")] private Text _descText2 = null!;
    [Child("Panel/Content/Picture")] private UICdnImage _cdnImg = null!;
    [Child("Panel/Content/Icon")] private UICdnImage _cdnIconImg = null!;

    public static void Show(ShieldSkinPopupConfig config) =>
        UIManager.Open(WinID.UIShieldSkinNotice, config);

    protected override void OnAwake()
    {
        base.OnAwake();
        _confirmBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Leaves before the report to the manager, so a wrong parameter is not reported as a shown
        // notice.
        if (openParams is not ShieldSkinPopupConfig config)
        {
            CloseWithoutParam();
            return;
        }
        int id = config.UniqueID;
        _nameText.Content = ShieldSkinTexts.NameOf(config.SkinID);
        _descText1.Content = Language.GetText(StringUtils.Format("ShieldSkin.Notice.UniqueDesc.{0}", id), true);
        _descText2.Content = Language.GetText(StringUtils.Format("ShieldSkin.Notice.UniqueDesc2.{0}", id), true);
        Load(_cdnImg, StringUtils.Format("ShieldSkin_{0}_ShieldSkin_Notice", id));
        if (Load(_cdnIconImg, StringUtils.Format("ShieldSkin_{0}_ShieldSkin_Notice_Icon", id)))
            _cdnIconImg.Image?.SetNativeSize();
        ShieldSkinMgr.Instance.OnShiledSkinNoticeShow(id);
    }

    /// <summary>
    /// An empty name leaves the image as it was and gives false. True says that the address was
    /// set, not that the picture has arrived.
    /// </summary>
    private static bool Load(UICdnImage image, string key)
    {
        string name = I18NManager.Instance.QueryCdnImageUrl(key);
        if (name.Length == 0)
            return false;
        image.LoadByRawUrl = true;
        image.Url = GameConfig.GetCdnImageUrl(name, "img/changeLog/");
        return true;
    }
}
