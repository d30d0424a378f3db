/*
 * Works out which inline nodes the newest mesh needs, and brings the nodes in line with that when
 * the text commits. ClaimWrappers runs at the end of a mesh rebuild: it resets the pools, then
 * claims a wrapper for each visible place and writes the box to it without touching a node.
 * OnCommitted later destroys the unclaimed wrappers and sets up the others. A pool hands out its
 * wrappers from the front, so nodes are used again from mesh to mesh.
 */
using System.Numerics;

namespace Halvane;

/// <summary>Keeps a node in each box. The boxes are counted with each mesh, and the nodes follow when the text shows it.</summary>
public abstract partial class InlineObjectModifier<TEntry, TWrapper, TOverride> : InlineMediaModifier<TEntry, TOverride>
    where TEntry : InlineMedia where TWrapper : MediaWrapper, new() where TOverride : InlineMediaOverride
{
    /// <summary>
    /// Compared by reference, so two entries with equal contents still have pools of their own.
    /// </summary>
    readonly Dictionary<TEntry, InstancePool> pools = new(ReferenceEqualityComparer.Instance);
    GlyphoraMeshGenerator? generator;

    protected abstract bool HasRenderable(TEntry entry);

    /// <summary>Tells a wrapper what to show. May run on any thread.</summary>
    protected abstract void ConfigureWrapper(TWrapper wrapper, TEntry entry, int cluster);

    /// <summary>There is only one of it: copies of the text go without.</summary>
    protected virtual bool IsSingular(TEntry entry) => false;

    protected override void OnEnable()
    {
        base.OnEnable();
        generator = Owner!.MeshGenerator;
        generator?.onRebuildEnd.Subscribe(ClaimWrappers);
        Owner.Committed += OnCommitted;
        // Removed before it is added, because OnDisable leaves it subscribed; enabling again would
        // otherwise subscribe it twice.
        Owner.Deinitializing -= DestroyAll;
        Owner.Deinitializing += DestroyAll;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        generator?.onRebuildEnd.Unsubscribe(ClaimWrappers);
        generator = null;
        Owner!.Committed -= OnCommitted;
        // The nodes stay for as long as the text that they stand in.
        ResetPools();
        Owner.QueuePostCommit(CleanupOnDisable);
    }

    protected override void OnDestroy()
    {
        Owner?.Deinitializing -= DestroyAll;
        DestroyAll();
        base.OnDestroy();
    }

    void ClaimWrappers()
    {
        // Comes before the early return, so that a mesh without media leaves the pools unclaimed
        // and the next commit destroys their nodes.
        ResetPools();
        if (ClusterMedia.Count == 0) return;
        var (text, hidden) = (Owner!, Buffers!.hiddenClusters);
        var copies = text is Glyphora canvasText ? canvasText.NextRepeat : default;
        // Turns mesh coordinates into offsets from the upper left corner of the text's rectangle.
        var origin = new Vector2(generator!.offsetX - text.Rect.Rect.XMin, generator.offsetY - text.Rect.Rect.YMax);
        foreach (ref readonly var glyph in text.ResultGlyphs)
        {
            if (!ClusterMedia.TryGetValue(glyph.cluster, out var media) || !HasRenderable(media.Entry)) continue;
            // A cluster beyond the end of the hidden list counts as visible.
            if (glyph.cluster < hidden.count && hidden[glyph.cluster] != 0) continue;
            for (var copy = copies.First; copy < copies.End; copy++)
                if (copy == 0 || !IsSingular(media.Entry))
                    Claim(media, glyph, origin + new Vector2(glyph.x + copies.Offset(copy), -glyph.y));
        }
    }

    void Claim(in ResolvedMedia<TEntry> media, in PositionedGlyph glyph, Vector2 corner)
    {
        if (!pools.TryGetValue(media.Entry, out var pool)) pools[media.Entry] = pool = new();
        var wrapper = pool.Claim(Owner!);
        ConfigureWrapper(wrapper, media.Entry, glyph.cluster);
        var form = FormAt(glyph.cluster, glyph.fontId, generator!.FontSize);
        (wrapper.SizeDelta, wrapper.Pivot, wrapper.Rotation) = (generator.FontSize * form.Scale * media.Size, media.Pivot, media.Rotation);
        // The pivot's share of the box is added to its lower left corner: corner (10, -20), no
        // rise, a box of 40 by 20 and pivot (0.5, 0.5) give (30, -10).
        wrapper.AnchoredPosition = corner + new Vector2(0, form.Rise) + media.Pivot * wrapper.SizeDelta;
    }

    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if ((changes & GlyphoraCommitChanges.GlyphGeometry) != 0) UpdateAndPrunePools();
    }

    void CleanupOnDisable()
    {
        // Runs after a later commit; a modifier that is initialized again by then keeps its nodes.
        if (!IsInitialized) DestroyAll();
    }

    void DestroyAll()
    {
        // With no wrapper in use, the update below destroys them all and removes the pools.
        ResetPools();
        UpdateAndPrunePools();
    }

    void ResetPools()
    {
        foreach (var pool in pools.Values) pool.Reset();
    }

    void UpdateAndPrunePools()
    {
        foreach (var (entry, pool) in pools)
            if (!pool.Update()) pools.Remove(entry);
    }

    /// <summary>The wrappers of one entry. The first ones are in use.</summary>
    sealed class InstancePool
    {
        readonly List<TWrapper> instances = [];
        int activeCount;

        public void Reset()
        {
            activeCount = 0;
            // A wrapper that is not retained can lose its borrowed node to another one.
            foreach (var wrapper in instances) wrapper.Retained = false;
        }

        public TWrapper Claim(GlyphoraBase owner)
        {
            if (activeCount == instances.Count) instances.Add(new() { Owner = owner });
            instances[activeCount].Retained = true;
            return instances[activeCount++];
        }

        /// <summary>False when none is left.</summary>
        public bool Update()
        {
            // Goes backwards, so that a removal does not shift the indices still to be visited.
            for (var i = instances.Count - 1; i >= activeCount; i--)
            {
                instances[i].Destroy();
                instances.RemoveAt(i);
            }
            foreach (var wrapper in instances) wrapper.Setup();
            return activeCount > 0;
        }
    }
}
