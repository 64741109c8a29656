using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Somebody who has asked to be a friend, or might like to be one.</summary>
public sealed class AddFriendItemData(JToken? json)
{
    public enum RelationType { FriendsFriend = 0, SameClan = 1, Recommend = 2, Request = 3, Search = 4, UnenableFriend = 5 }

    public PlayerBaseData PlayerData { get; } = new(json);
    public RelationType RlType { get; set; } = (RelationType)JsonUtils.GetInt(json, "relation");
    public int FUid { get; } = JsonUtils.GetInt(json, "fuid");
    public string FName { get; } = JsonUtils.GetString(json, "fname");
    public string FamilyId { get; } = JsonUtils.GetString(json, "familyId");
    public string FamilyName { get; } = JsonUtils.GetString(json, "familyName");

    /// <summary>The player has asked already.</summary>
    public bool HasSendReq { get; set; } = JsonUtils.GetInt(json, "tag") == 1;
}
