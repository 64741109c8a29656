namespace Snoutkin.Client;

/// <summary>What a friend has done: asked for help, helped or teased the pet.</summary>
public sealed record UIPetFriendMsgListItemData(PlayerBaseData PlayerData, int MsgType, int MsgId, DateTime Time);
