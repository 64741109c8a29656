/*
 * Holds one row of the clan list, built from either of two message types, so that ClanMgr can put
 * recommended and found clans into one list. The row is a snapshot except for isApplied, which can
 * be set later, and MaxNum, which reads the current config of ClanMgr.
 */
namespace Snoutkin.Client;

/// <summary>A clan in the list of those that can be joined.</summary>
public sealed class ClanListItemData
{
    /// <summary>
    /// Activeness is cut to 32 bits without an exception: 2147483648 would show as -2147483648.
    /// </summary>
    public ClanListItemData(Pb.TribeListItem item)
    {
        (familyId, name, icon, status) = (item.familyID, item.name, item.icon, item.status);
        (joinOp, memNum, activeness) = (item.joinOp, item.memNum, unchecked((int)item.activeness));
        (friendNum, isApplied, Level) = (item.friendNum, item.isApplied, item.level);
    }

    public ClanListItemData(GameFamilyListItem item)
    {
        (familyId, name, icon, status) = (item.FamilyID, item.Name, item.Icon, item.Status);
        (joinOp, memNum, activeness) = (item.JoinOp, item.MemNum, unchecked((int)item.Activeness));
        (friendNum, isApplied, Level) = (item.FriendNum, item.IsApplied, item.Level);
    }

    public long familyId { get; }
    public string name { get; }
    public int icon { get; }
    public int status { get; }
    public int joinOp { get; }
    public int memNum { get; }
    public int activeness { get; }
    public int friendNum { get; }

    /// <summary>1 when the player has asked already.</summary>
    public int isApplied { get; set; }
    public int Level { get; }
    public int MaxNum => ClanMgr.Instance.Config.MaxNumber;
}
