namespace Halvane;

/// <summary>How the handles of a knot follow each other and its neighbours.</summary>
public enum TangentMode
{
    Free,
    /// <summary>On one line through the anchor, each with its own length.</summary>
    Aligned,
    /// <summary>Reflections of each other.</summary>
    Mirrored,
    /// <summary>Computed smoothly from the neighbours.</summary>
    Auto,
    /// <summary>Pointing at the neighbours.</summary>
    Vector,
}
