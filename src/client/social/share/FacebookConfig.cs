namespace Snoutkin.Client;

public sealed class FacebookConfig : ObjectSingleton<FacebookConfig>
{
    public void InitQueryConfig() { }
    public void LoadMessengerConfig() { }
}
