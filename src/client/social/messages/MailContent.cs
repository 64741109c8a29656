namespace Snoutkin.Client;

/// <summary>The list of letters.</summary>
public sealed class MailContent : Component
{
    [Child("VList")] private VirtualList _vList = null!;

    private List<GameMailMsg> _mailList = [];

    /// <summary>Numbers of the letters that the player reads, whichever rows they are in.</summary>
    internal HashSet<long> Opened { get; } = [];

    protected override void Awake() => _vList.Fill(() => _mailList, static (MailMsgItem row, GameMailMsg data) => row.SetData(data));

    public void SetData(List<GameMailMsg> list)
    {
        _mailList = list;
        _vList.Refresh(list.Count);
    }
}
