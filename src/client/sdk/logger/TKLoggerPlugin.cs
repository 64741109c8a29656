namespace Snoutkin.Client;

public sealed class TKLoggerPlugin : HublinePlugin;
