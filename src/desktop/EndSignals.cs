using System.Runtime.InteropServices;
using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>
/// Who logs out of the system or stops the program in its console closes the window like a player: everything is saved.
/// Asked twice, the program ends at once.
/// </summary>
internal sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] _signals;
    private bool _isAsked;

    public EndSignals(Window window)
    {
        _signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = !_isAsked;
            _isAsked = true;
            MainThread.Post(window.CloseWindow);
        }))];
    }

    public void Dispose()
    {
        foreach (PosixSignalRegistration signal in _signals)
            signal.Dispose();
    }
}
