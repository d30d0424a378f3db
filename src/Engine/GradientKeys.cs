namespace Zarnock.Engine;

/// <summary>The colour at one place of a gradient; its alpha is not looked at.</summary>
public readonly record struct GradientColorKey(Color Color, float Time);

/// <summary>How opaque a gradient is at one place.</summary>
public readonly record struct GradientAlphaKey(float Alpha, float Time);

public enum GradientMode
{
    Blend,
    /// <summary>Each key's colour fills the way up to it.</summary>
    Fixed,
}

public enum ColorSpace
{
    Gamma,
    Linear,
}
