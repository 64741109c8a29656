namespace Snoutkin.Client;

/// <summary>The list of letters.</summary>
public sealed class MailContent : Component
{
    [Child("VList")] private VirtualList _vList = null!;

    private List<GameMailMsg> _mailList = [];

    protected override void Awake() => _vList.OnRequestItem = item =>
    {
        if (item.Index < _mailList.Count)
            item.gameObject.Get<MailMsgItem>()!.SetData(_mailList[item.Index]);
    };

    public void SetData(List<GameMailMsg> list)
    {
        _mailList = list;
        _vList.Rebuild(list.Count);
    }
}
