using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>A desktop can't shake: it answers the player's fingers by short sounds.</summary>
sealed class SoundHaptics(IAudioManager audio, GameHost host) : IHaptics
{
    const double PulseTime = 0.05;

    /// <summary>Equal sounds that begin within this time are one, or they would add up to a bang.</summary>
    const double Together = 0.03;

    /// <summary>
    /// What is heard most goes through a few pitches, so that it is a tune and no hammering: A, F and G for right letters, and up and down for those
    /// of a solved word.
    /// </summary>
    static readonly Dictionary<string, Tune> s_tunes = new()
    {
        ["right"] = new([1, 0.7937f, 0.8909f]),
        ["letter"] = new([1, 1.1225f, 1.3348f, 1.4983f, 1.6818f, 1.4983f, 1.3348f, 1.1225f], LongestPause: 0.25),
    };

    readonly Dictionary<string, (double Time, int Note)> m_last = [];

    public bool IsSupported => true;

    /// <summary>Without click sounds, letters, words and won levels are still heard.</summary>
    public bool IsNews(HapticPreset preset) => preset is not (HapticPreset.Selection or HapticPreset.LightImpact);

    public void PlayPreset(HapticPreset preset)
    {
        if (SoundOf(preset) is not { } sound) return;
        var (now, tune) = (host.Time.RealNow, s_tunes.GetValueOrDefault(sound) ?? Tune.OneNote);
        var (before, note) = m_last.GetValueOrDefault(sound, (double.NegativeInfinity, -1));
        if (now - before < Together) return;
        note = now - before > tune.LongestPause ? 0 : (note + 1) % tune.Pitches.Length;
        m_last[sound] = (now, note);
        audio.PlaySound(sound, tune.Pitches[note]).Forget();
    }

    public void PlayEmphasis(float amplitude, float frequency) => Pulse(amplitude, frequency, count: 1).Forget();

    public void PlayConstant(float amplitude, float frequency, float seconds) => Pulse(amplitude, frequency, (int)Math.Round(seconds / PulseTime)).Forget();

    async Task Pulse(float amplitude, float frequency, int count)
    {
        for (var i = 0; i < count; i++)
        {
            await audio.PlaySound("tick", pitch: 0.5f + frequency);
            audio.GetSourceSound("tick")?.Volume = amplitude;
            await Wait.UnscaledSeconds(PulseTime);
        }
    }

    static string? SoundOf(HapticPreset preset) => preset switch
    {
        HapticPreset.Selection => "key",
        HapticPreset.Success => "word",
        HapticPreset.Warning => "last-tick",
        HapticPreset.Failure => "wrong",
        HapticPreset.LightImpact => "button",
        HapticPreset.MediumImpact => "right",
        HapticPreset.HeavyImpact => "won",
        HapticPreset.RigidImpact => "tick",
        HapticPreset.SoftImpact => "letter",
        _ => null,
    };

    /// <param name="Pitches">Of its notes, which follow each other whenever the sound is played.</param>
    /// <param name="LongestPause">After which it begins anew, in seconds.</param>
    sealed record Tune(float[] Pitches, double LongestPause = double.PositiveInfinity)
    {
        public static Tune OneNote { get; } = new([1]);
    }
}
