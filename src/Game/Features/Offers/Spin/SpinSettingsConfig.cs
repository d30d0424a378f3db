using Zarnock.Engine.Motion;

namespace Zarnock.Game.Features.Offers;

/// <summary>A small movement after the spin.</summary>
/// <param name="SnapOffset">Downwards; below 0 upwards.</param>
/// <param name="SnapCurve">Its speed over its time; even without one.</param>
public sealed record SnapSettings(float SnapOffset = 72, float SnapDuration = 0.4f, AnimationCurve? SnapCurve = null);

public sealed record SpinSettingsConfig
{
    /// <summary>How many views there are, however long the reel is.</summary>
    public int ItemsCount { get; init; } = 4;
    public float ItemHeight { get; init; } = 150;
    /// <summary>Where the result comes to rest.</summary>
    public float CenterY { get; init; }
    /// <summary>The result stands so far from the end of the reel.</summary>
    public int TargetIndexOffset { get; init; } = 2;
    /// <summary>The mean one, in units a second.</summary>
    public float SpinSpeed { get; init; } = 1800;
    /// <summary>The speed over the time of the spin.</summary>
    public AnimationCurve SpinCurve { get; init; } = AnimationCurve.EaseInOut;
    /// <summary>How far the spin runs past the result.</summary>
    public float SpinOffset { get; init; }
    public bool HasSnap { get; init; } = true;
    public float SnapDelay { get; init; } = 0.15f;
    public IReadOnlyList<SnapSettings> SnapSettingsList { get; init; } = [];
    public bool IsVibrationEnabled { get; init; } = true;
    public float VibrationMinInterval { get; init; } = 0.07f;
}
