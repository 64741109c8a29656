namespace Snoutkin.Client;

/// <summary>What a clan's name must be, for the founder and for the chief who changes it.</summary>
internal static class ClanNameRules
{
    private static readonly List<string> s_report = ["3", "14", "0"];

    /// <summary>Tells the player what is wrong, or offers the diamonds that are missing.</summary>
    public static bool Check(string name, long cost)
    {
        var config = ClanMgr.Instance.Config;
        if (name.Length == 0)
            return Refuse("Clan.Create.Name.Tips");
        if (name.Length <= config.ClanNameMinLen || name.Length > config.ClanNameMaxLen)
            return Refuse("Clan.Create.Name.LengthLimit.Tips");
        if (Global.UserData.Diamond.Value >= cost)
            return true;
        QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.Diamond, cost, s_report);
        return false;
    }

    private static bool Refuse(string key)
    {
        TopTip.Show(Language.GetText(key, true), 2);
        return false;
    }
}
