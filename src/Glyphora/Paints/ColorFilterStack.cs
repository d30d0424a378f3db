using Zarnock.Engine;

namespace Halvane;

/// <summary>The colour filters over a text: greyscale, tint and the like.</summary>
[Unfinished("filters nothing yet")]
sealed class ColorFilterStack
{
    public bool IsEmpty => true;

    /// <summary>A new mesh begins.</summary>
    internal void BeginRebuild() { }

    /// <summary>Recolours the face that the generator has just made.</summary>
    internal void ApplyToFace(GlyphoraMeshGenerator generator) { }
}
