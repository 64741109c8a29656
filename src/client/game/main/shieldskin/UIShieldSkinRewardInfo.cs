/*
 * Shows name, picture, description and origin of one skin by the ID given to Show, with no button
 * to wear it.
 */
namespace Snoutkin.Client;

/// <summary>Tells about a skin that is offered as a reward.</summary>
public sealed class UIShieldSkinRewardInfo : UIWin
{
    [Child("Panel/Content/Desc")] private Text _descText = null!;
    [Child("Panel/Content/Origin")] private Text _acquisitionText = null!;
    [Child("Panel/Ribbon/Title")] private Text _nameText = null!;
    [Child("Panel/Content/Shield")] private ShieldSkin _shieldSkin = null!;

    public static void Show(int shieldId) => UIManager.Open(WinID.UIShieldSkinRewardInfo, shieldId);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The item is looked up because OriginOf needs more than the ID. A parameter of another
        // type or an ID that Find does not know closes the window before anything is filled.
        if (openParams is not int id || ShieldSkinMgr.Instance.Data.Find(id) is not { } skin)
        {
            CloseWithoutParam();
            return;
        }
        _nameText.Content = ShieldSkinTexts.NameOf(id);
        _shieldSkin.SetData(id);
        _descText.Content = ShieldSkinTexts.DescriptionOf(id);
        _acquisitionText.Content = ShieldSkinTexts.OriginOf(skin);
    }
}
