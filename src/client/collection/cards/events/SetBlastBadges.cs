namespace Snoutkin.Client;

/// <summary>Beside a raised reward of a set: what it would be without the event.</summary>
public sealed class SetBlastGroupReward : Component
{
    [Child("SetBlast")] private Node _setBlastObj = null!;
    [Child("SetBlast/Last")] private Text _lastText = null!;

    public void SetLast(long value)
    {
        _lastText.Content = StringUtils.FormatBigNumber(value, 1);
        _setBlastObj.SetActive(true);
    }

    public void SetDisappear() => _setBlastObj.SetActive(false);
}

/// <summary>The same when the reward is handed out.</summary>
public sealed class SetBlastMultiReward : Component
{
    [Child] private Text _lastText = null!;

    public void SetLastEnergy(long value) => _lastText.Content = StringUtils.FormatBigNumber(value, 1);
}
