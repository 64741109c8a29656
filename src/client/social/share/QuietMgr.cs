namespace Snoutkin.Client;

/// <summary>Tells friends on their social platform that something has happened for them in the game.</summary>
public sealed class QuietMgr : ObjectSingleton<QuietMgr>
{
    /// <summary>Without a platform that carries such messages nobody is told.</summary>
    public void SendQuiet(string type, List<GameFriendData> friendList, Action<bool>? onShareResult, bool showGeneralResultTips) => onShareResult?.Invoke(false);
}
