using System.Numerics;

namespace Halvane;

/// <summary>
/// Something that stands in a line like a glyph, and the name that tags call it by. Lengths count in em. Its size makes no room: give what is wider than
/// a letter its <see cref="Advance"/>, and what is higher than a line its <see cref="LineHeightAbove"/>, or it covers the text around it.
/// </summary>
[StateHierarchy, StateSource]
public abstract partial class InlineMedia
{
    [StateProperty] string? name;

    /// <summary>Of the box that it is drawn in; the line stays as it is.</summary>
    [StateProperty] Vector2 size = Vector2.One;

    /// <summary>From the pen, y pointing up.</summary>
    [StateProperty] Vector2 bearingOffset;

    /// <summary>Holds what doesn't fill the box, and is turned about: from (0, 0) at the bottom left to (1, 1).</summary>
    [StateProperty] Vector2 pivot;

    /// <summary>In degrees.</summary>
    [StateProperty] float rotation;

    /// <summary>How far behind it the text goes on.</summary>
    [StateProperty] float advance = 1;

    /// <summary>Room that a line with it gets above its own height: for a picture 8 em high, some 7.</summary>
    [StateProperty] float lineHeightAbove;

    /// <summary>The same below, for what a <see cref="BearingOffset"/> lowers.</summary>
    [StateProperty] float lineHeightBelow;
}
