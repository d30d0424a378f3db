using Zarnock.Engine;

namespace Halvane;

/// <summary>Makes the mesh of one text.</summary>
[Unfinished("makes no mesh yet; only what others listen to")]
public sealed class GlyphoraMeshGenerator
{
    /// <summary>Called when a mesh begins whose glyphs are reported.</summary>
    internal Action? onGlyphGeometryRebuildStart;

    /// <summary>Called for each glyph that is not drawn as it was laid out.</summary>
    internal GlyphGeometryHandler? onGlyphComplete;

    /// <summary>Reports all other glyphs too.</summary>
    internal bool captureIdentityGlyphGeometry;

    /// <summary>The text's box in the mesh.</summary>
    internal Rect rectOffset;

    /// <summary>Whether the mesh has what is in a rectangle: that of a long text has only what is seen.</summary>
    internal bool OverlapsEmittedWindow(Rect bounds) => true;
}

delegate void GlyphGeometryHandler(in GlyphVisualGeometry geometry);
