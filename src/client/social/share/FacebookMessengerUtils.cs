using System.Collections;

namespace Snoutkin.Client;

/// <summary>Sends a card to one friend.</summary>
public static class FacebookMessengerUtils
{
    private static FacebookMessengerReceiver? s_receiver;

    public static void ShareToMessengerNormal(Action<bool, string> onComplete, string mainTitle, string subTitle, string imageUrl, string buttonText, string buttonActionUrl)
    {
        if (!s_receiver.IsAlive())
            s_receiver = new Node("_FacebookMessengerMessageReceiver", Stage.Root).Add<FacebookMessengerReceiver>();
        s_receiver.Expect(onComplete);
        FacebookUtils.Client.SendCard(mainTitle, subTitle, imageUrl, buttonText, buttonActionUrl, s_receiver);
    }
}

/// <summary>Hears how a card has fared. Messenger often says nothing: then the card counts as sent after a while.</summary>
public sealed class FacebookMessengerReceiver : Component
{
    private const float Patience = 3;

    private bool _hasCallback;
    private Routine? _autoFakeCallbackCoroutine;
    private Action<bool, string>? ShareCallback;

    /// <summary>One card at a time: whoever still waits for an older one hears nothing more.</summary>
    public void Expect(Action<bool, string> callback) => (ShareCallback, _hasCallback) = (callback, false);

    /// <summary>The card has left the game: from here on an answer may come, or none.</summary>
    public void StartAutoFakeCallback()
    {
        StopRoutine(_autoFakeCallbackCoroutine);
        _autoFakeCallbackCoroutine = StartRoutine(AutoFakeCallback());
    }

    private IEnumerator AutoFakeCallback()
    {
        yield return Yielders.GetWaitForSeconds(Patience);
        _autoFakeCallbackCoroutine = null;
        OnShareResult("AutoFakeCallback");
    }

    /// <summary>Whatever the answer says, there is one, so the card is there.</summary>
    public void OnShareResult(string result)
    {
        Debug.Log("[FacebookMessenger] FacebookMessengerReceiver.OnShareResult:" + result);
        End(true);
    }

    /// <summary>The player has kept the card, or it was refused at once.</summary>
    public void OnNotSent() => End(false);

    private void End(bool isSent)
    {
        if (_hasCallback)
            return;
        _hasCallback = true;
        StopRoutine(_autoFakeCallbackCoroutine);
        _autoFakeCallbackCoroutine = null;
        var callback = ShareCallback;
        ShareCallback = null;
        callback?.Invoke(isSent, isSent ? "true" : "");
    }
}
