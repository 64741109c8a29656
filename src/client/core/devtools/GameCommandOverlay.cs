namespace Snoutkin.Client;

/// <summary>Shows and hides one of the tester's views and remembers that for the next start.</summary>
internal sealed class GameCommandOverlay(string template, string settingKey)
{
    private bool _openStatus;
    private Node? _go;

    public void Restore()
    {
        if (DevicePrefs.GetInt(settingKey) == 1)
            Show();
    }

    public void Toggle()
    {
        if (_openStatus)
            Hide();
        else
            Show();
    }

    private void Show()
    {
        _openStatus = true;
        DevicePrefs.SetInt(settingKey, 1);
        GameDebuger.Instance?.InstGameobject(template, true, OnLoaded);
    }

    private void OnLoaded(Node? go)
    {
        GameDebuger.DestroyGo(_go);
        _go = go;
        // Closed while it was being loaded.
        if (!_openStatus)
            GameDebuger.DestroyGo(_go);
    }

    public void Hide()
    {
        _openStatus = false;
        DevicePrefs.SetInt(settingKey, 0);
        GameDebuger.DestroyGo(_go);
        _go = null;
    }
}
