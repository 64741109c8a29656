namespace Snoutkin.Client;

public sealed class NetStatPlugin : HublinePlugin;
