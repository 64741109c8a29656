namespace Snoutkin.Client;

public sealed class CommonAnimationHelper : MonoSingleton<CommonAnimationHelper>;
