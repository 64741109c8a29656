/*
 * Plays stereo float sound through SDL streams bound to one playback device. A caller gets a
 * stream from Start, feeds it with Put, may Tune or Pause it, and gives it up with Stop. Stopped
 * streams wait in Ending until their queue is empty; a later Start moves them to Free and hands
 * them out again. SDL mixes the bound streams, and AfterMixing passes the sum through the limiter
 * on SDL's thread.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Snoutkin.Engine;

/// <summary>The loudspeakers. Every voice is a stream of its own, which the library mixes; without a device there are none.</summary>
internal static unsafe class AudioDevice
{
    /// <summary>
    /// Held as nint because a pointer type cannot be a type argument.
    /// </summary>
    private static readonly Stack<nint> Free = new();
    private static readonly List<nint> Ending = [];
    private static readonly Limiter Limiter = new();
    private static SDL_AudioDeviceID _device;

    private const int Channels = 2;

    public static bool IsOpen => _device != 0;

    public static void Open()
    {
        if (IsOpen || !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return;
        _device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (!IsOpen)
        {
            Log.Warning($"[Audio] silent: {SDL_GetError()}");
            // Gives back the successful init above; Close would not, since it returns early
            // without a device.
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return;
        }
        SDL_SetAudioPostmixCallback(_device, &AfterMixing, 0);
    }

    /// <summary>Called by the library's own thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void AfterMixing(nint _, SDL_AudioSpec* format, float* samples, int bytes) =>
        Limiter.Hold(new Span<float>(samples, bytes / sizeof(float)), format->channels, format->freq);

    public static void Close()
    {
        if (!IsOpen)
            return;
        SDL_CloseAudioDevice(_device);
        _device = 0;
        foreach (var stream in Free.Concat(Ending))
            SDL_DestroyAudioStream((SDL_AudioStream*)stream);
        Free.Clear();
        Ending.Clear();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <returns>0 without a device.</returns>
    public static nint Start(int rate)
    {
        if (!IsOpen)
            return 0;
        // Runs backwards, so that RemoveAt does not shift entries still to be visited.
        for (int i = Ending.Count - 1; i >= 0; i--)
            if (SDL_GetAudioStreamQueued((SDL_AudioStream*)Ending[i]) == 0)
            {
                Free.Push(Ending[i]);
                Ending.RemoveAt(i);
            }
        // Describes the input side alone; binding sets the output side to the device's format.
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = Channels, freq = rate };
        if (!Free.TryPop(out var stream))
            stream = (nint)SDL_CreateAudioStream(&format, null);
        else
            SDL_SetAudioStreamFormat((SDL_AudioStream*)stream, &format, null);
        if (stream != 0)
            SDL_BindAudioStream(_device, (SDL_AudioStream*)stream);
        return stream;
    }

    public static void Put(nint stream, ReadOnlySpan<float> samples, bool isLast)
    {
        fixed (float* data = samples)
            SDL_PutAudioStreamData((SDL_AudioStream*)stream, (nint)data, samples.Length * sizeof(float));
        // Without the flush, the resampler may hold back the last samples while it waits for more
        // input.
        if (isLast)
            SDL_FlushAudioStream((SDL_AudioStream*)stream);
    }

    /// <summary>Seconds of sound that still wait to be heard, at the stream's own speed.</summary>
    public static float Waiting(nint stream, int rate) => (float)SDL_GetAudioStreamQueued((SDL_AudioStream*)stream) / sizeof(float) / Channels / rate;

    public static void Tune(nint stream, float volume, float pitch)
    {
        SDL_SetAudioStreamGain((SDL_AudioStream*)stream, volume);
        // SDL accepts ratios from 0.01 to 100, so a pitch of 0 becomes 0.01.
        SDL_SetAudioStreamFrequencyRatio((SDL_AudioStream*)stream, Math.Clamp(pitch, .01f, 100));
    }

    public static void Pause(nint stream, bool isPaused)
    {
        // An unbound stream keeps its queued sound, so binding it again goes on from the same
        // place.
        if (isPaused)
            SDL_UnbindAudioStream((SDL_AudioStream*)stream);
        else
            SDL_BindAudioStream(_device, (SDL_AudioStream*)stream);
    }

    /// <param name="atOnce">Otherwise what was given to it is still heard.</param>
    public static void Stop(nint stream, bool atOnce)
    {
        // Emptying the queue silences the stream and lets the next Start reuse it; otherwise it
        // stays bound and plays out.
        if (atOnce)
            SDL_ClearAudioStream((SDL_AudioStream*)stream);
        Ending.Add(stream);
    }
}
