namespace Halvane;

/// <summary>What must be redone for a text. Each flag takes along all that comes after it in the pipeline.</summary>
[Flags]
public enum GlyphoraDirty
{
    None = 0,

    /// <summary>The mesh, from the glyphs as they stand.</summary>
    Mesh = 1,

    /// <summary>The places of the glyphs, on the same lines.</summary>
    Positions = 2,

    /// <summary>The lines.</summary>
    Layout = 4,

    /// <summary>Everything from the markup on.</summary>
    Text = 8,

    Font = 16,
    Direction = 32,

    FullRebuild = Text | Font | Direction,
    All = FullRebuild | Layout | Positions | Mesh,
}
