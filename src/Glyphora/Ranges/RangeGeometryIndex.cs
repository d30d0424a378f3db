using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Knows where the ranges of one text are seen, after modifiers have moved and turned its glyphs. It listens to the making of the mesh while
/// somebody retains it, and costs nothing otherwise.
/// </summary>
sealed partial class RangeGeometryIndex : IDisposable
{
    readonly GlyphoraBase owner;

    /// <summary>All glyphs that were reported, in their order.</summary>
    PooledBuffer<GlyphVisualGeometry> glyphGeometry;

    /// <summary>Followed only while somebody is interested.</summary>
    GlyphoraMeshGenerator? generator;

    int captureOwners;
    int exactGlyphOwners;
    bool hasCapture;
    bool disposed;

    RangeGeometryIndex(GlyphoraBase owner)
    {
        this.owner = owner;
        owner.MeshGeneratorChanged += Follow;
        owner.CommitFinalizing += Complete;
    }

    /// <summary>Grows with each mesh that was captured.</summary>
    public int Version { get; private set; }

    public static RangeGeometryIndex For(GlyphoraBase owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        return owner.GetOrCreateAttachment(static text => new RangeGeometryIndex(text));
    }

    /// <summary>Makes none.</summary>
    public static bool TryGet(GlyphoraBase? owner, [NotNullWhen(true)] out RangeGeometryIndex? index)
    {
        index = null;
        return EngineObject.Exists(owner) && owner.TryGetAttachment(out index);
    }

    /// <param name="exactGlyphs">Captures every glyph, for <see cref="GetVisualGlyphs"/>. Release it the same way.</param>
    public void Retain(bool exactGlyphs)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        captureOwners++;
        if (exactGlyphs && exactGlyphOwners++ == 0) hasCapture = false;
        if (captureOwners == 1) Follow(owner.MeshGenerator);
        CaptureAsNeeded();
    }

    public void Release(bool exactGlyphs)
    {
        if (disposed) return;
        if (captureOwners == 0 || exactGlyphs && exactGlyphOwners == 0)
            throw new InvalidOperationException("Range geometry capture ownership is unbalanced.");
        captureOwners--;
        if (exactGlyphs && --exactGlyphOwners == 0)
        {
            hasCapture = false;
            visualGlyphs.Return();
        }
        if (captureOwners > 0)
        {
            CaptureAsNeeded();
            return;
        }
        exactGlyphOwners = 0;
        Follow(null);
        ReturnBuffers();
    }

    public void Dispose()
    {
        if (disposed) return;
        owner.MeshGeneratorChanged -= Follow;
        owner.CommitFinalizing -= Complete;
        captureOwners = exactGlyphOwners = 0;
        Follow(null);
        ReturnBuffers();
        disposed = true;
    }

    void Follow(GlyphoraMeshGenerator? current)
    {
        if (captureOwners == 0) current = null;
        if (generator == current) return;
        if (generator is not null)
        {
            generator.onGlyphGeometryRebuildStart -= StartCapture;
            generator.onGlyphComplete -= Capture;
            generator.captureIdentityGlyphGeometry = false;
        }
        generator = current;
        hasCapture = false;
        StartCapture();
        if (generator is null) return;
        generator.onGlyphGeometryRebuildStart += StartCapture;
        generator.onGlyphComplete += Capture;
        generator.captureIdentityGlyphGeometry = exactGlyphOwners > 0;
    }

    /// <summary>Has the mesh made again if the last one did not tell enough, or too much.</summary>
    void CaptureAsNeeded()
    {
        if (generator is not null) generator.captureIdentityGlyphGeometry = exactGlyphOwners > 0;
        if (hasCapture || (owner.ScheduledCommitChanges & GlyphoraCommitChanges.GlyphGeometry) != 0) return;
        if (MainThread.IsCurrent && !owner.IsActiveAndEnabled) return;
        owner.SetDirty(GlyphoraDirty.Mesh, GlyphoraCommitChanges.GlyphGeometry | GlyphoraCommitChanges.Appearance);
    }

    /// <summary>The capture stays complete: a mesh in which only colours change tells all of it again.</summary>
    void StartCapture()
    {
        glyphGeometry.FakeClear();
        ForgetTables();
    }

    void Capture(in GlyphVisualGeometry geometry) => glyphGeometry.Add(geometry);

    void Complete(GlyphoraCommitChanges changes)
    {
        if (generator is null || (changes & GlyphoraCommitChanges.GlyphGeometry) == 0) return;
        ForgetTables();
        BuildTables();
        hasCapture = true;
        Version++;
    }

    void ReturnBuffers()
    {
        glyphGeometry.Return();
        geometryByPosition.Return();
        geometryByCluster.Return();
        clusterOffsets.Return();
        clusterFlags.Return();
        pieces.Return();
        pieceBounds.Return();
        pieceClusters.Return();
        fragments.Return();
        visualGlyphs.Return();
    }
}
