using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zarnock.Engine.Sound;

/// <summary>The machine's loudspeaker. It asks for samples from a thread of its own.</summary>
sealed unsafe class SdlAudioDevice : IDisposable
{
    [ThreadStatic] static float[]? t_samples;

    readonly SDL_AudioStream* m_stream;

    SdlAudioDevice(SDL_AudioStream* stream)
    {
        m_stream = stream;
        AudioMixer.HasDevice = true;
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Null on a machine without sound: the game then plays on in silence.</summary>
    public static SdlAudioDevice? Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = AudioMixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
            if (stream is not null) return new(stream);
        }
        Log.Warning($"There is no sound: {SDL_GetError()}. Connect or switch on a sound device and start the game again.");
        return null;
    }

    public void Dispose()
    {
        AudioMixer.HasDevice = false;
        SDL_DestroyAudioStream(m_stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint userdata, SDL_AudioStream* stream, int needed, int total)
    {
        var samples = t_samples ??= new float[1024];
        for (var left = needed / sizeof(float); left > 0; left -= samples.Length)
        {
            var part = samples.AsSpan(0, Math.Min((left + 1) & ~1, samples.Length));
            AudioMixer.Mix(part);
            fixed (float* start = part) SDL_PutAudioStreamData(stream, (nint)start, part.Length * sizeof(float));
        }
    }
}
