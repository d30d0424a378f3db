using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zarnock.Engine.Sound;

/// <summary>
/// The machine's loudspeaker. It asks for samples from a thread of its own. Without one the game plays on in silence, until one is connected or
/// the sound server that had ended is there again.
/// </summary>
sealed unsafe class SdlAudioDevice : IDisposable
{
    [ThreadStatic] static float[]? t_samples;

    /// <summary>An SDL_AudioStream, or 0. Quitting doesn't wait for it: a sound server without devices may take half a minute to say so.</summary>
    Task<nint> m_stream;

    /// <summary>The way to the sound server that was found at the start.</summary>
    readonly string? m_driver;

    /// <summary>Of the devices that were there when the driver began, the last. It tells of these, too, as if they had just come.</summary>
    uint m_newestDevice;

    public SdlAudioDevice()
    {
        Hush();
        m_stream = Start();
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) m_driver = SDL_GetCurrentAudioDriver();
        else Log.Warning($"There is no sound: {SDL_GetError()}.");
    }

    /// <summary>Null while there is none.</summary>
    internal SDL_AudioStream* Stream => m_stream.IsCompleted ? (SDL_AudioStream*)m_stream.Result : null;

    public void Take(in SDL_Event e)
    {
        if (m_driver is null || !m_stream.IsCompleted) return;
        var isWorthATry = (SDL_EventType)e.type switch
        {
            SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED => !e.adevice.recording && Stream is null && (uint)e.adevice.which > m_newestDevice,
            // Nothing tells that a sound server has started anew. But who did that comes back to the game to hear it.
            SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED => IsServerGone(),
            _ => false,
        };
        if (!isWorthATry) return;
        // Only from its beginning does each driver find out which device is the usual one.
        Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        // Another driver would take the device away from a server that is still on its way.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, m_driver);
        m_stream = Start();
    }

    public void Dispose()
    {
        if (Stream is not null) SDL_DestroyAudioStream(Stream);
    }

    /// <summary>Linux's own library fills the terminal with its search for a device. How that ends we tell ourselves.</summary>
    static void Hush()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)set)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    /// <summary>Some drivers then have no devices any more, others only fall silent.</summary>
    bool IsServerGone()
    {
        if (Stream is null) return SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0;
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices is not { Count: > 0 } || !AudioMixer.HasDevice;
    }

    Task<nint> Start()
    {
        // The library may number its devices anew.
        m_newestDevice = 0;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return Task.FromResult<nint>(0);
        using var devices = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < (devices?.Count ?? 0); i++) m_newestDevice = Math.Max(m_newestDevice, (uint)devices![i]);
        return Task.Run(Open);
    }

    static nint Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = AudioMixer.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream is null)
        {
            Log.Warning($"There is no sound: {SDL_GetError()}. Connect or switch on a sound device.");
            return 0;
        }
        AudioMixer.NoteDevice();
        SDL_ResumeAudioStreamDevice(stream);
        return (nint)stream;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint userdata, SDL_AudioStream* stream, int needed, int total)
    {
        AudioMixer.NoteDevice();
        var samples = t_samples ??= new float[1024];
        for (var left = needed / sizeof(float); left > 0; left -= samples.Length)
        {
            var part = samples.AsSpan(0, Math.Min((left + 1) & ~1, samples.Length));
            AudioMixer.Mix(part);
            fixed (float* start = part) SDL_PutAudioStreamData(stream, (nint)start, part.Length * sizeof(float));
        }
    }
}
