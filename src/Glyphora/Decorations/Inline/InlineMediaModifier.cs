namespace Halvane;

/// <summary>
/// Makes room in a line for something that a tag calls by name. The tag stands in the text as one character, which becomes an empty box
/// here: lines break and carets move as for a glyph of its width. The derived class shows something in it. A tag's parameters are the name,
/// those of the derived class, and the measures of <see cref="ResolvedMedia{TEntry}"/>.
/// </summary>
public abstract partial class InlineMediaModifier<TEntry, TOverride> : BaseModifier where TEntry : InlineMedia where TOverride : InlineMediaOverride
{
    /// <summary>Presentation overrides for individual provider entries. Of several for one name, the last counts.</summary>
    [StateList(nameof(ApplyOverridesChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false), StateLink(nameof(OnNestedStateChanged))]
    StyledList<TOverride> overrides = new();

    // Copied on the main thread, for whichever thread applies the modifier.
    readonly CatalogSnapshot<TEntry> catalogSnapshot = new();
    readonly Dictionary<string, TOverride> overrideSnapshot = new(StringComparer.OrdinalIgnoreCase);
    bool overridesDirty = true;

    /// <summary>All names that the text's tags have, also those that lead nowhere yet.</summary>
    readonly HashSet<string> referencedLookupKeys = new(StringComparer.OrdinalIgnoreCase);

    readonly FastIntDictionary<ShapedSlot> shapedSlots = new();
    TextProcessor? processor;

    /// <summary>Where a code point's glyph was at the last shaping, and what was made of it here.</summary>
    readonly record struct ShapedSlot(int Run, int Glyph, ShapedGlyph Box);

    protected FastIntDictionary<ResolvedMedia<TEntry>> ClusterMedia { get; } = new();

    protected abstract INamedCatalog<TEntry>? Catalog { get; }

    internal override bool IsSingleThing => true;

    /// <summary>Reads the derived class's parameters.</summary>
    protected virtual void OnExtraTokens(int cluster, TOverride? mediaOverride, ref ParameterReader reader) { }

    /// <summary>A box has its place, and may be moved within it. Also called without a new shaping, when measures change.</summary>
    protected virtual void OnMediaShaped(int cluster, in ResolvedMedia<TEntry> media, ref ShapedGlyph glyph, float fontSize) { }

    /// <summary>What a text has to do again when a member of an entry or of an override changes.</summary>
    protected virtual GlyphoraDirty MemberStage(StateMember member)
    {
        if (member == InlineMedia.Members.Name || member == InlineMediaOverride.Members.Key) return GlyphoraDirty.Text;
        return IsAnyOf(
            member, InlineMedia.Members.Advance, InlineMedia.Members.LineHeightAbove, InlineMedia.Members.LineHeightBelow,
            InlineMediaOverride.Members.Advance, InlineMediaOverride.Members.LineHeightAbove, InlineMediaOverride.Members.LineHeightBelow)
            ? GlyphoraDirty.Layout
            : GlyphoraDirty.Positions;
    }

    protected static bool IsAnyOf(StateMember member, params ReadOnlySpan<StateMember> members) => members.Contains(member);

    protected internal override void PrepareForParallel()
    {
        catalogSnapshot.Prepare(Catalog, static entry => entry?.Name);
        if (!overridesDirty) return;
        overridesDirty = false;
        overrideSnapshot.Clear();
        foreach (var row in overrides)
            if (row.Key is { Length: > 0 } key) overrideSnapshot[key] = row;
        BindOverrides();
    }

    protected override void OnOwnerReleased()
    {
        catalogSnapshot.Release();
        boundOverrides?.Clear();
        overridesDirty = true;
    }

    protected override void OnEnable()
    {
        ClusterMedia.Clear();
        shapedSlots.Clear();
        processor = Owner!.TextProcessor;
        processor?.Shaped.Subscribe(OnShaped, ModifierTurn.Media, StyleRank);
        processor?.OnCalculateLineHeight.Subscribe(OnCalculateLineHeight, 0, StyleRank);
        Catalog?.Changed += OnCatalogChanged;
    }

    protected override void OnDisable()
    {
        processor?.Shaped.Unsubscribe(OnShaped);
        processor?.OnCalculateLineHeight.Unsubscribe(OnCalculateLineHeight);
        processor = null;
        Catalog?.Changed -= OnCatalogChanged;
        referencedLookupKeys.Clear();
    }

    protected override void OnDestroy() => ClusterMedia.Clear();

    protected override void BeforeApply()
    {
        ClusterMedia.Clear();
        referencedLookupKeys.Clear();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var reader = context.Parameters.GetReader();
        if (!reader.Next(out var key) || key.IsEmpty) return;
        referencedLookupKeys.GetAlternateLookup<ReadOnlySpan<char>>().Add(key);
        if (!catalogSnapshot.TryGet(key, out var entry)) return;

        var cluster = context.Segment.Range.start;
        overrideSnapshot.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out var row);
        OnExtraTokens(cluster, row, ref reader);
        ClusterMedia[cluster] = ResolvedMedia<TEntry>.Read(ref reader, entry, row);
        // The slots of a text that is about to be shaped are those of the text before.
        if (processor is { HasValidFirstPassData: true } && shapedSlots.TryGetValue(cluster, out var slot))
            RefreshShapedMetrics(cluster, slot);
    }

    void OnShaped()
    {
        shapedSlots.Clear();
        if (ClusterMedia.Count == 0) return;
        var runs = Buffers!.shapedRuns.Span;
        for (var run = 0; run < runs.Length; run++)
            for (var i = runs[run].glyphStart; i < runs[run].glyphStart + runs[run].glyphCount; i++)
            {
                ref var glyph = ref Buffers.shapedGlyphs[i];
                if (!ClusterMedia.ContainsKey(glyph.cluster)) continue;
                Shape(ref glyph);
                shapedSlots[glyph.cluster] = new(run, i, glyph);
            }
    }

    void Shape(ref ShapedGlyph glyph)
    {
        var media = ClusterMedia[glyph.cluster];
        var fontSize = Buffers!.shapingFontSize > 0 ? Buffers.shapingFontSize : Owner!.FontSize;
        glyph.glyphId = ShapedGlyph.NoGlyph;
        (glyph.advanceX, glyph.offsetX, glyph.offsetY) =
            (fontSize * media.Advance, fontSize * media.BearingOffset.X, fontSize * media.BearingOffset.Y);
        OnMediaShaped(glyph.cluster, media, ref glyph, fontSize);
    }

    /// <summary>A size or script position may have scaled the box since it was shaped, and spacing added to it. All of that stays.</summary>
    void RefreshShapedMetrics(int cluster, ShapedSlot slot)
    {
        // Another modifier may have moved the glyphs since.
        if (slot.Glyph >= Buffers!.shapedGlyphs.count || slot.Run >= Buffers.shapedRuns.count || Buffers.shapedGlyphs[slot.Glyph].cluster != cluster)
            return;
        ref var glyph = ref Buffers.shapedGlyphs[slot.Glyph];
        var (scale, before) = (FormAt(cluster, Buffers.shapedRuns[slot.Run].fontId, Buffers.shapingFontSize).Scale, glyph);
        Shape(ref glyph);
        shapedSlots[cluster] = slot with { Box = glyph };
        var growth = (glyph.advanceX - slot.Box.advanceX) * scale;
        glyph.advanceX = before.advanceX + growth;
        glyph.offsetX = before.offsetX + (glyph.offsetX - slot.Box.offsetX) * scale;
        glyph.offsetY = before.offsetY + (glyph.offsetY - slot.Box.offsetY) * scale;
        // Spacing leaves alone what has no width, and a cell may be as wide as the widest of its neighbours.
        if (slot.Box.advanceX == 0 != (shapedSlots[cluster].Box.advanceX == 0) || growth != 0 && IsInCell(cluster)) Owner!.QueuePostCommit(MarkStructureChanged);
        Buffers.shapedRuns[slot.Run].width += growth;
        Buffers.cpWidths[cluster] += growth;
    }

    bool IsInCell(int cluster) =>
        Buffers!.GetAttributeData<PooledArrayAttribute<float>>(AttributeKeys.CharacterWidth) is { } cells && cluster < cells.Count && cells[cluster] != 0;

    /// <summary>How large and how high the letters around a box are.</summary>
    private protected LetterForm FormAt(int cluster, int fontId, float fontSize) => LetterForm.At(cluster, Buffers!, Owner!.FontProvider!, fontId, fontSize);

    void OnCalculateLineHeight(ref LineHeightContext line)
    {
        foreach (var (cluster, media) in ClusterMedia)
            if (cluster >= line.startCluster && cluster < line.endCluster && !processor!.IsLeftOut(cluster))
                processor.ReserveLineSpace(line.lineIndex, Room(media.LineHeightAbove) * line.fontSize, Room(media.LineHeightBelow) * line.fontSize);

        static float Room(float wanted) => wanted > 0 ? wanted : 0;
    }
}
