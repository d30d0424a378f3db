using System.Numerics;

namespace Halvane;

/// <summary>Something that stands in a line like a glyph, and the name that tags call it by. Lengths count in em.</summary>
[StateHierarchy, StateSource]
public abstract partial class InlineMedia
{
    [StateProperty] string? name;
    [StateProperty] Vector2 size = Vector2.One;

    /// <summary>From the pen, y pointing up.</summary>
    [StateProperty] Vector2 bearingOffset;

    /// <summary>Holds what doesn't fill the box, and is turned about: from (0, 0) at the bottom left to (1, 1).</summary>
    [StateProperty] Vector2 pivot;

    /// <summary>In degrees.</summary>
    [StateProperty] float rotation;
    [StateProperty] float advance = 1;

    // Room that a line with it gets besides its own height.
    [StateProperty] float lineHeightAbove;
    [StateProperty] float lineHeightBelow;
}
