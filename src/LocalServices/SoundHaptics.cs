using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>A desktop can't shake: it answers the player's fingers by short sounds.</summary>
sealed class SoundHaptics(IAudioManager audio) : IHaptics
{
    const double PulseTime = 0.05;

    public bool IsSupported => true;

    /// <summary>Without click sounds, letters, words and won levels are still heard.</summary>
    public bool IsNews(HapticPreset preset) => preset is not (HapticPreset.Selection or HapticPreset.LightImpact);

    public void PlayPreset(HapticPreset preset)
    {
        if (SoundOf(preset) is { } sound) audio.PlaySound(sound).Forget();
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
}
