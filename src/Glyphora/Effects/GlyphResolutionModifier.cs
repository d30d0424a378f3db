/*
 * Raises the generator's tile size boost for glyphs whose cluster lies in a styled range. OnApply
 * collects ranges with their boosts, BeforeApply empties that list first, and OnGlyph, subscribed
 * only while enabled, looks each glyph up in it.
 */
namespace Halvane;

/// <summary>All texts share a glyph's tile, and it never shrinks again.</summary>
[GenerateParameters]
[TypeGroup("Appearance", 8), TypeColor("#7FB2FF"), TypeDescription("Raises atlas tile resolution for the glyphs in range (grow-only, shared).")]
public partial class GlyphResolutionModifier : BaseModifier, IModifierCommitChanges
{
    const int MaxBoost = 2;

    /// <summary>Extra atlas resolution in size classes: 0 is the font default, 2 the crispest.</summary>
    [NumberStateProperty(nameof(MarkMeshDirty), Min = 0, Max = MaxBoost), Parameter, Essential] int resolutionBoost;

    PooledBuffer<(TextRange Range, int Boost)> ranges;

    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    protected override void OnEnable()
    {
        ranges.FakeClear();
        Owner!.MeshGenerator?.onGlyph.Subscribe(OnGlyph);
    }

    protected override void OnDisable() => Owner!.MeshGenerator?.onGlyph.Unsubscribe(OnGlyph);
    protected override void OnDestroy() => ranges.Return();
    protected override void BeforeApply() => ranges.FakeClear();

    protected override void OnApply(in RangeApplyContext context)
    {
        // Zero or less stores nothing, and more than MaxBoost is capped: 5 is kept as 2.
        if (Param.ResolutionBoost.Resolve(this, context) is > 0 and var boost)
            ranges.Add((context.Segment.Range, Math.Min(boost, MaxBoost)));
    }

    void OnGlyph()
    {
        var generator = Owner!.MeshGenerator!;
        // Color glyphs take a boost only when they have a field.
        if (generator.font!.IsColor && !generator.hasCurrentColorField) return;
        // Overlapping ranges don't add up: 1 and 2 give 2, and a higher boost already set on the
        // generator stays.
        foreach (var (range, boost) in ranges.Span)
            if (range.Contains(generator.currentCluster)) generator.currentTileSizeBoost = Math.Max(generator.currentTileSizeBoost, boost);
    }
}
