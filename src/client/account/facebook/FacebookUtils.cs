/*
 * Starts the client and calls back everyone who asked for it. InitSdk queues the callback; the
 * first call starts TryInit, which repeats Init until the client reports itself ready, and
 * OnInitComplete then empties the queue. Later calls are answered at once.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Gets the Facebook client ready, once for the whole run, however often that takes.</summary>
public static class FacebookUtils
{
    private const float FirstDelay = 1, DelayGrowth = 1.5f, LongestDelay = 15;

    private static bool s_sdkInitAlreadyCall, s_sdkInited;
    private static Action? OnSdkInitedEvent;

    public static IFacebookClient Client { get; set; } = new FacebookTestClient();

    public static void InitSdk(Action? callback)
    {
        OnSdkInitedEvent += callback;
        if (s_sdkInited)
        {
            CallWaiting();
            return;
        }
        // An attempt is already running; the queued callback waits for it.
        if (s_sdkInitAlreadyCall)
            return;
        s_sdkInitAlreadyCall = true;
        CoroutineProxy.StartWithoutStop(TryInit());
    }

    private static IEnumerator TryInit()
    {
        // Waits 1, 1.5, 2.25 seconds and so on; the eighth wait reaches the limit of 15.
        for (float delay = FirstDelay; !Client.IsInitialized; delay = Math.Min(delay * DelayGrowth, LongestDelay))
        {
            Client.Init(OnInitComplete);
            yield return Wait.Seconds(delay);
        }
    }

    private static void OnInitComplete()
    {
        Client.ActivateApp();
        s_sdkInited = true;
        CallWaiting();
    }

    private static void CallWaiting()
    {
        // Emptied before the call, so a callback may call InitSdk again and none runs twice.
        var waiting = OnSdkInitedEvent;
        OnSdkInitedEvent = null;
        waiting?.Invoke();
    }

    /// <summary>A new process, as tests see it.</summary>
    internal static void Forget() => (s_sdkInitAlreadyCall, s_sdkInited, OnSdkInitedEvent, Client) = (false, false, null, new FacebookTestClient());
}
