namespace Halvane;

/// <summary>How the colours between two stops are mixed.</summary>
public enum GradientInterpolation : byte
{
    /// <summary>As they are stored.</summary>
    Smooth,
    /// <summary>As light.</summary>
    Linear,
    /// <summary>As the eye sees them.</summary>
    Perceptual,
    /// <summary>Not at all: each stop has the colours up to it.</summary>
    Stepped,
}
