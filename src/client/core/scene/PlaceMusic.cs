namespace Snoutkin.Client;

/// <summary>Gives a window or scene its own piece of music for as long as it is shown.</summary>
public sealed class PlaceMusic : Component
{
    public string audioName = "";

    protected override void OnEnable()
    {
        if (Global.GameStatus == GameStatus.Playing)
            AudioPlayer.Instance.EnterPlace(this, audioName);
    }

    protected override void OnDisable() => AudioPlayer.Instance.LeavePlace(this);
}
