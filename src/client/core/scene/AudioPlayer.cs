namespace Snoutkin.Client;

public sealed class AudioPlayer : Component
{
    public static int Play(string path, bool loop) => 0;
}
