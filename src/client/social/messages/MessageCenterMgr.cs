namespace Snoutkin.Client;

public sealed class MessageCenterMgr : MonoSingleton<MessageCenterMgr>;
