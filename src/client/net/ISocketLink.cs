namespace Snoutkin.Client;

/// <summary>One web socket from its opening to its end. It is never opened twice.</summary>
public interface ISocketLink
{
    /// <summary>True only while messages really get through.</summary>
    bool IsOpen { get; }

    void Open();
    void Send(byte[] message);
    void Send(string message);

    /// <summary>Ends it from this side; its listener hears nothing more.</summary>
    void Close();
}

/// <summary>Hears of a socket on the main thread, in the order in which things happened.</summary>
public interface ISocketListener
{
    void OnOpen();
    void OnError(string reason);
    void OnClosed(string message);
    void OnMessage(string text);
    void OnBinary(byte[] bytes);
}
