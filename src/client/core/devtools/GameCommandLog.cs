namespace Snoutkin.Client;

/// <summary>The log viewer and the switch of logging behind it.</summary>
internal sealed class GameCommandLog
{
    private bool _openStatus;
    private Node? _go;

    public void Restore()
    {
        if (DevicePrefs.GetInt(PrefsKeys.Logger) == 1)
            Open();
    }

    public void Open()
    {
        if (_openStatus)
            return;
        SetOpen(true);
        if (!_go.IsAlive())
            GameDebuger.Instance?.InstGameobject(nameof(Reporter), true, go => _go = go);
    }

    /// <summary>Ends logging; a viewer on the screen stays.</summary>
    public void SwitchOff() => SetOpen(false);

    public void Close()
    {
        SetOpen(false);
        GameDebuger.DestroyGo(_go);
        _go = null;
    }

    private void SetOpen(bool isOpen)
    {
        _openStatus = isOpen;
        DevicePrefs.SetInt(PrefsKeys.Logger, isOpen ? 1 : 0);
        Debug.EnableDebugLog(isOpen);
    }
}
