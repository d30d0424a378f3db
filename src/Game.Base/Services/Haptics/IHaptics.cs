namespace Zarnock.Game.Services;

/// <summary>What answers the player's fingers. Amplitudes and frequencies run from 0 to 1.</summary>
public interface IHaptics
{
    bool IsSupported { get; }

    /// <summary>This tells what has happened in the game, and not only that a finger was felt: the player's switch for touches doesn't end it.</summary>
    bool IsNews(HapticPreset preset) => false;

    void PlayPreset(HapticPreset preset);
    void PlayEmphasis(float amplitude, float frequency);
    void PlayConstant(float amplitude, float frequency, float seconds);
}
