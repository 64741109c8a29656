/*
 * Reports the push token of this device to the game server for a logged-in player.
 * InitializeService takes off the previous helper's handlers and hooks up new ones. A token then
 * passes from OnTokenReceived to the main thread, where Report posts it again and again until the
 * server answers 0. Incoming messages are merely logged.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Tells the game server under which name a push service reaches this device.</summary>
public sealed class FireBaseMessageHelper
{
    private const string topic = "TestTopic";
    private const float FirstPause = 2, LongestPause = 30, Timeout = 10;

    private readonly PushService _service = PushService.Current;

    public static FireBaseMessageHelper? Instance { get; private set; }

    /// <summary>After each login. A new name is told once, however many logins there were.</summary>
    public static void InitializeService()
    {
        // The old handlers must come off first: a second subscription would start two reports for
        // one token.
        Instance?.RemoveListener();
        Instance = new FireBaseMessageHelper();
        Instance.Init();
    }

    private void Init()
    {
        if (!_service.IsAvailable)
            return;
        _service.TokenReceived += OnTokenReceived;
        _service.MessageReceived += OnMessageReceived;
        _service.Subscribe(topic);
    }

    public void RemoveListener()
    {
        _service.TokenReceived -= OnTokenReceived;
        _service.MessageReceived -= OnMessageReceived;
    }

    private static void OnTokenReceived(string token) => MainThread.Post(() =>
    {
        // An empty token, or one that comes while the player id is not above 0, is dropped here
        // and not kept for later.
        if (token.Length > 0 && Global.UserData.Uid > 0)
            CoroutineProxy.Start(Report(token));
    });

    private static void OnMessageReceived(string sender) => Debug.Log("Received a new message from: " + sender);

    /// <summary>Until the server has it.</summary>
    private static IEnumerator Report(string regId)
    {
        // Pauses grow by half, 2, 3, 4.5, 6.75 seconds and so on, until 30 caps them.
        for (float pause = FirstPause; ; pause = MathF.Min(pause * 1.5f, LongestPause))
        {
            var request = HTTP.SendRequest(URLs.ReportToken, new WebForm { { "token", regId } }, timeout: Timeout);
            yield return request;
            if (JsonUtils.GetRequestRet(request.GetJsonData()) == 0)
                yield break;
            yield return Wait.RealSeconds(pause);
        }
    }
}
