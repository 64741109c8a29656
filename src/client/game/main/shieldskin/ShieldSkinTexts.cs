namespace Snoutkin.Client;

/// <summary>What the windows say about a skin.</summary>
public static class ShieldSkinTexts
{
    public static string NameOf(int skinId) => Language.GetText(StringUtils.Format("ShieldSkin.Shield.Name.{0}", skinId), true);
    public static string DescriptionOf(int skinId) => Language.GetText(StringUtils.Format("ShieldSkin.Shield.Desc.{0}", skinId), true);

    /// <summary>How the player got it, or can get it.</summary>
    public static string OriginOf(ShieldSkinItem skin) => skin.ID == ShieldSkinMgr.DefaultSkin ? Language.GetText("ShieldSkin.WinInfo.DefaultSkin", true)
        : skin.Has(ShieldSkinStatus.Locked) ? Language.GetText("ShieldSkin.WinInfo.UnlockDesc", true)
        : Utils.FormatDateTime(skin.ObtainedTime, "yyyy-MM-dd");
}
