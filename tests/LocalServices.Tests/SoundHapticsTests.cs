/*
 * Checks which notes SoundHaptics plays for a series of haptic presets. The manual clock sets the
 * pauses, a proxy in place of the audio manager records each pitch, and the pitches are turned
 * back into names of notes to be compared with the expected tune.
 */
using System.Reflection;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices.Tests;

public sealed class SoundHapticsTests
{
    [Theory]
    // However long the player thinks, the next right letter is another note.
    [InlineData(HapticPreset.MediumImpact, "A F G A", new[] { 0.0, 0.3, 5, 0.3 })]
    // Each word begins at the bottom.
    [InlineData(HapticPreset.SoftImpact, "C D F C D", new[] { 0.0, 0.07, 0.07, 2, 0.07 })]
    // What comes at once is heard once.
    [InlineData(HapticPreset.HeavyImpact, "C C", new[] { 0.0, 0, 0.01, 1 })]
    public void What_is_heard_often_is_a_tune(HapticPreset preset, string notes, double[] pauses)
    {
        var clock = new ManualClock();
        using var host = new GameHost(clock);
        var audio = DispatchProxy.Create<IAudioManager, Listener>();
        var haptics = new SoundHaptics(audio, host);
        foreach (var pause in pauses)
        {
            clock.Advance(TimeSpan.FromSeconds(pause));
            haptics.PlayPreset(preset);
        }
        // A pitch of 1 is A for MediumImpact and C for the others. Twelve semitones double the
        // pitch, so 0.794 is four below: 9 - 4 = 5, an F.
        var highest = preset == HapticPreset.MediumImpact ? 9 : 0;
        Assert.Equal(notes, string.Join(' ', ((Listener)audio).Pitches.Select(pitch => NameOf(highest + 12 * Math.Log2(pitch)))));
    }

    static string NameOf(double semitone)
    {
        // A pitch between two semitones fails here; one outside the C major scale becomes a
        // question mark below and matches no tune.
        Assert.Equal(Math.Round(semitone), semitone, tolerance: 0.02);
        return "C ? D ? E F ? G ? A ? B".Split(' ')[(int)Math.Round(semitone)];
    }

    /// <summary>
    /// DispatchProxy derives a class from this one at run time, so it can't be sealed.
    /// </summary>
    class Listener : DispatchProxy
    {
        public List<float> Pitches { get; } = [];

        protected override object? Invoke(MethodInfo? method, object?[]? values)
        {
            Pitches.Add((float)values![1]!);
            return Task.FromResult<SoundInfo?>(null);
        }
    }
}
