namespace Halvane;

/// <summary>What modifiers did to the glyphs of a piece of text.</summary>
public enum RangeVisualTransformKind : byte
{
    /// <summary>They stand where layout put them.</summary>
    Identity,

    /// <summary>All went the same way.</summary>
    Uniform,

    /// <summary>Each went its own way: only the bounds mean something.</summary>
    NonUniform,
}
