using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Sound;

/// <summary>
/// Adds up all sounds that play. Where one begins, breaks off or jumps, the step in the wave is evened out, so that nothing clicks; what
/// would be too loud in sum is rounded off. Without a sound device, the game's clock moves the sounds on.
/// </summary>
public static class AudioMixer
{
    /// <summary>Samples a second that are mixed.</summary>
    public const int Rate = 48_000;

    /// <summary>What each sample leaves of a step that is being evened out: little after 5 ms.</summary>
    const float StepDecay = 0.985f;

    /// <summary>Waves up to here pass unchanged.</summary>
    const float Loud = 0.7f;

    /// <summary>Milliseconds. Devices ask dozens of times a second, but some begin with a large supply.</summary>
    const int Patience = 3000;

    internal static readonly Lock Lock = new();

    static readonly List<Voice> s_voices = [];
    static float s_stepLeft, s_stepRight;
    static long s_asked = -Patience;
    static GameHost? s_host;
    static double s_due;

    /// <summary>
    /// A device asks for the samples: the game's clock stays out of it. One whose sound server has ended may just stop asking, and what plays
    /// would never end.
    /// </summary>
    internal static bool HasDevice => Environment.TickCount64 - Volatile.Read(ref s_asked) < Patience;

    /// <summary>A device has asked just now, or, for tests, is gone.</summary>
    internal static void NoteDevice(bool isThere = true) => Volatile.Write(ref s_asked, isThere ? Environment.TickCount64 : -Patience);

    /// <summary>Lets a voice sound from its position on, or breaks it off.</summary>
    internal static void SetPlaying(Voice voice, bool plays)
    {
        FollowClock();
        lock (Lock)
        {
            if (voice.IsPlaying) EvenOut(voice.LastLeft, voice.LastRight);
            else if (plays) s_voices.Add(voice);
            if (!plays) s_voices.Remove(voice);
            voice.IsPlaying = plays;
            if (!plays) return;
            voice.HasEnded = false;
            var (left, right) = voice.Begin();
            EvenOut(-left, -right);
        }
    }

    /// <summary>Fills pairs of left and right samples. Any thread may call it.</summary>
    public static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Lock)
        {
            var (left, right) = (s_stepLeft, s_stepRight);
            s_stepLeft = s_stepRight = 0;
            FadeOut(stereo, left, right);
            for (var i = s_voices.Count - 1; i >= 0; i--)
            {
                var voice = s_voices[i];
                var mixed = voice.Mix(stereo);
                if (mixed == stereo.Length) continue;
                s_voices.RemoveAt(i);
                (voice.IsPlaying, voice.HasEnded) = (false, true);
                FadeOut(stereo[mixed..], voice.LastLeft, voice.LastRight);
            }
        }
        foreach (ref var sample in stereo) sample = RoundOff(sample);
    }

    /// <summary>Adds a jump of the wave, which fades over the samples that follow.</summary>
    static void EvenOut(float left, float right)
    {
        s_stepLeft += left;
        s_stepRight += right;
    }

    static void FadeOut(Span<float> stereo, float left, float right)
    {
        if (MathF.Abs(left) + MathF.Abs(right) < 1e-6f) return;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            stereo[i] += left;
            stereo[i + 1] += right;
            left *= StepDecay;
            right *= StepDecay;
        }
        EvenOut(left, right);
    }

    static float RoundOff(float sample)
    {
        var size = MathF.Abs(sample);
        return size <= Loud ? sample : MathF.CopySign(Loud + (1 - Loud) * MathF.Tanh((size - Loud) / (1 - Loud)), sample);
    }

    static void FollowClock()
    {
        if (s_host == GameHost.Current) return;
        s_host = GameHost.Current;
        s_host.Loop.EndOfFrame.Add(MoveUnheard);
        s_due = 0;
        lock (Lock)
        {
            s_voices.Clear();
            s_stepLeft = s_stepRight = 0;
        }
    }

    static void MoveUnheard()
    {
        if (HasDevice) return;
        s_due += s_host!.Time.UnscaledDelta * Rate;
        var samples = (int)Math.Min(s_due, int.MaxValue);
        s_due -= samples;
        lock (Lock)
        {
            for (var i = s_voices.Count - 1; i >= 0; i--)
            {
                if (s_voices[i] is var voice && voice.Skip(samples)) continue;
                s_voices.RemoveAt(i);
                (voice.IsPlaying, voice.HasEnded) = (false, true);
            }
        }
    }
}
