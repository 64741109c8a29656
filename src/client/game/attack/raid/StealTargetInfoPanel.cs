namespace Snoutkin.Client;

/// <summary>The badge over a raided island: whose it is, and the crown of the cash king.</summary>
public sealed class StealTargetInfoPanel : Component
{
    private const int NameLength = 8;

    [Child("Avatar")] private PlayerAvatar _playerAvatar = null!;
    [Child("Name")] private Text _name = null!;

    public PlayerAvatar Avatar => _playerAvatar;

    protected override void Awake() => Node.SetActive(false);

    public void SetPlayerData(StealTargetPlayerData playerData)
    {
        _playerAvatar.SetPlayerData(playerData);
        _name.Content = Utils.ShortenNick(playerData.Name, NameLength);
        _playerAvatar.SetCrownVisiable(playerData.IsCashKing);
    }

    public void PlayAppearAnimat()
    {
        Node.TurnY = -90;
        Node.SetActive(true);
        Node.TurnTo(0, .6f);
    }
}
