namespace Snoutkin.Client;

public sealed class PopupTip : Component;
