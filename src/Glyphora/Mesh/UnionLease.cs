using System.Numerics;

namespace Halvane;

/// <summary>A text's records in the <see cref="GlyphUnionTable"/>: those that the shown mesh reads, and those of the mesh that is being made.</summary>
struct UnionLease
{
    GlyphUnionTable.Block shown, next;

    public readonly bool IsShown => shown.IsValid;

    /// <summary>Where the records of the next mesh begin. Equal ones stay where they are.</summary>
    public int Write(ReadOnlySpan<Vector4> records)
    {
        next = GlyphUnionTable.Holds(shown, records) ? shown : GlyphUnionTable.Allocate(records);
        return next.start;
    }

    /// <summary>The next mesh is about to be shown.</summary>
    public void Publish()
    {
        if (next != shown) GlyphUnionTable.Free(shown);
        (shown, next) = (next, default);
    }

    public void Discard()
    {
        if (next != shown) GlyphUnionTable.FreeUnpublished(next);
        next = default;
    }

    public void Release()
    {
        Discard();
        GlyphUnionTable.Free(shown);
        shown = default;
    }
}
