namespace Zarnock.Game.Services;

public enum HapticPreset
{
    None = -1,
    Selection = 0,
    Success = 1,
    Warning = 2,
    Failure = 3,
    LightImpact = 4,
    MediumImpact = 5,
    HeavyImpact = 6,
    RigidImpact = 7,
    SoftImpact = 8,
}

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
