using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Shows its ranges up to a frontier and hides the rest: a typewriter, or a text that is folded up. What crosses the frontier can do so with
/// an effect.
/// </summary>
[GenerateParameters, TypeGroup("Layout", 4), TypeDescription("Shows a controllable fraction of the text, hiding the rest.")]
public sealed partial class RevealModifier : RangeListModifier<RevealModifier.RevealRange>
{
    [StateProperty(nameof(ApplyProviderChange)), StateLink(nameof(OnProviderStateChanged)), TypeSelector]
    IRevealHandlerProvider? provider = new InlineRevealHandlerProvider();

    /// <summary>The provider's entry for ranges that name none.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter] string? handlerName;

    /// <summary>How much is revealed: a percentage, or a number of units. Line breaks don't count: see <see cref="GlyphoraBase.FrontAt"/>.</summary>
    [StateProperty(nameof(Dirty)), Parameter, Essential, Unit("%|abs")] UnitValue front = UnitValue.Percent(100);

    /// <summary>
    /// With another one the same text stays revealed: a frontier that is a number is converted. Of a long text, lines that were never in view are counted as estimated.
    /// </summary>
    [StateProperty(nameof(ApplyUnitChange)), Parameter, Essential] TextUnit unit;

    /// <summary>Hidden text takes no room, nor part in breaking the lines: letter by letter, a word may outgrow its line and go to the next. Whole words don't.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter] bool collapse;

    /// <summary>When lines collapse: the label of a later range, such as "more", for which the last line keeps room.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter] string? reserveFor;
    [StateProperty(nameof(ApplyClockChange))] PlaybackClock clock = PlaybackClock.Unscaled;

    /// <summary>Each range fills by itself, instead of one after the other.</summary>
    [StateProperty(nameof(MarkTextDirty))] bool perRange;

    readonly CatalogSnapshot<RevealHandlerEntry> catalogSnapshot = new();
    readonly HashSet<string> referencedNames = new(StringComparer.OrdinalIgnoreCase);
    IRevealHandlerProvider? watched;
    bool hasSerializedHandlers;
    (RevealHandler, TextUnit)? unitWarnedFor;

    public readonly record struct RevealRange(
        TextRange Text, UnitValue Front, TextUnit Unit, bool Collapse, string? ReserveFor, RevealHandlerEntry? Entry, RangeApplyMemo Memo);

    /// <summary>
    /// From the first to the last code point that was revealed when the text was last drawn: what has changed since is known in the next frame. Of a long text, only the
    /// part around the view is there: see <see cref="GlyphoraBase.ToDocument"/>.
    /// </summary>
    public TextRange VisibleRange => VisibleRangeIn(new(0, int.MaxValue));

    /// <summary>Something was hidden when the text was last drawn, also out of view. Who sets another one, or the <see cref="Front"/>, asks in the next frame.</summary>
    public bool IsClipping
    {
        get
        {
            for (var i = 0; i < WrittenCount; i++)
                if (states[i].clipping) return true;
            return IsClippingOutOfView;
        }
    }

    /// <summary>The same for the ranges that lie wholly inside a span.</summary>
    public TextRange VisibleRangeIn(TextRange span)
    {
        var visible = default(TextRange);
        for (var i = 0; i < WrittenCount; i++)
            if (ranges[i].Text.start >= span.start && ranges[i].Text.End <= span.End) visible = Cover(visible, states[i].shown);
        return visible;
    }

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(processor.Analyzed, OnAnalyzed);
        Listen(processor.Shaped, OnShaped);
        Listen(processor.LinesBroken, ShowLines, ModifierTurn.ShowText);
        Listen(processor.LinesBroken, OnLinesBroken);
        Listen(Owner!.BeforeGenerateMesh, () => ShowAll(RevealStage.Mesh), ModifierTurn.ShowText);
        Listen(Owner.BeforeGenerateMesh, OnBeforeGenerateMesh, ModifierTurn.HideText);
        Listen(generator.onGlyph, OnGlyph);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        numberedUnit = unit;
        Watch(provider);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Watch(null);
        HoldTick(null);
        // The text that is shown now has no range for it: one that comes back appears as it is.
        if (!Owner!.IsMeasuring && Owner.AttributeParser?.Applies(this) == false) ResetAnimations();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        units.Return();
        ReleaseWhole();
    }

    /// <summary>Not sooner: with another font, the same text goes on where it is.</summary>
    protected override void OnOwnerReleased()
    {
        ResetAnimations();
        ReleaseWhole();
        catalogSnapshot.Release();
    }

    protected override void BeforeApply()
    {
        base.BeforeApply();
        referencedNames.Clear();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        if (Buffers!.Clip(context.Segment.Range) is not { length: > 0 } text) return;
        var range = new RevealRange(
            text, Param.Front.Resolve(this, context), Param.Unit.Resolve(this, context), Param.Collapse.Resolve(this, context),
            Param.ReserveFor.Resolve(this, context), ResolveEntry(Param.HandlerName.Resolve(this, context) ?? ""), context.Retain());
        ranges.Add(range);
        if (UnitOf(range) == TextUnit.Cluster) Buffers.SeparateLetters(text);
        if (range.Entry?.Handler is not { } handler || handler.SupportedUnits.Has(range.Unit) || unitWarnedFor == (handler, range.Unit)) return;
        unitWarnedFor = (handler, range.Unit);
        Log.Warning($"[RevealModifier] Reveal handler {handler.GetType().Name} does not declare {range.Unit} units; it plays unchanged.");
    }

    protected internal override void PrepareForParallel()
    {
        CaptureClock();
        SyncNumberedUnit();
        foreach (ref var range in ranges.Span)
        {
            var context = range.Memo.ToContext();
            range = range with { Front = Param.Front.Resolve(this, context), Unit = Param.Unit.Resolve(this, context) };
        }
        if (catalogSnapshot.Prepare(provider, RevealHandlerEntry.NameOf))
            hasSerializedHandlers = catalogSnapshot.Values.Any(static entry => entry.HandlerFor(hiding: true) is not null);
    }

    RevealHandlerEntry? ResolveEntry(string name)
    {
        referencedNames.Add(name);
        if (!catalogSnapshot.TryGet(name, out var entry) && name != "") Log.Warning($"[RevealModifier] Reveal handler \"{name}\" is not defined in the provider.");
        return entry;
    }

    TextUnit UnitOf(in RevealRange range) => perRange ? range.Unit : unit;

    RevealStage StageOf(in RevealRange range) => !range.Collapse ? RevealStage.Mesh : UnitOf(range) == TextUnit.Line ? RevealStage.Layout : RevealStage.Analysis;

    static byte BitsOf(RevealStage stage) => stage switch
    {
        RevealStage.Analysis => HiddenClusterBits.Reveal | HiddenClusterBits.Collapse,
        RevealStage.Layout => HiddenClusterBits.Reveal | HiddenClusterBits.Reflow,
        _ => HiddenClusterBits.Reveal,
    };

    bool HasStage(RevealStage stage)
    {
        foreach (ref readonly var range in ranges.Span)
            if (StageOf(range) == stage) return true;
        return false;
    }

    /// <summary>Shows what the ranges of a stage have hidden. In a text that was just analysed nothing is.</summary>
    void ShowAll(RevealStage stage)
    {
        foreach (ref readonly var range in ranges.Span)
            if (StageOf(range) == stage) Buffers!.ClearHiddenBits(range.Text.start, range.Text.End, BitsOf(stage));
    }

    void ShowLines()
    {
        if (Processor.IsCollectingHiddenLayout) ShowAll(RevealStage.Layout);
    }

    void OnAnalyzed() => RunPass(RevealStage.Analysis);

    void OnShaped()
    {
        if (HasStage(RevealStage.Analysis)) Processor.SuppressHiddenBreaks(HiddenClusterBits.Collapse);
        ReserveLabelWidth();
    }

    void OnLinesBroken()
    {
        if (!Processor.IsCollectingHiddenLayout || !RunPass(RevealStage.Layout)) return;
        ReserveLastLines();
        Processor.RebreakHidden(HiddenClusterBits.Reflow);
    }

    void OnBeforeGenerateMesh()
    {
        RunPass(RevealStage.Mesh);
        states.SetCount(Math.Min(states.count, ranges.count));
        if (NeedsAnimationTick != (ticking is not null)) Owner!.QueuePostCommit(refreshTick ??= RefreshTick);
    }

    /// <summary>Hides what the ranges of a stage don't reveal. False when it has none.</summary>
    bool RunPass(RevealStage stage)
    {
        BeginPass();
        if (!HasStage(stage)) return false;
        ComputeOwnership();
        if (Whole is { } all) FollowPart(all);
        // Lines are counted before any of them collapses.
        if (!perRange && (stage != RevealStage.Mesh || !HasStage(RevealStage.Layout))) axisTotal = Number(None, new(0, units.Length));
        for (var i = 0; i < ranges.count; i++)
            if (StageOf(ranges[i]) == stage) WriteRangeFlags(i, BitsOf(stage));
        return true;
    }

    /// <summary>The frontier has moved. Only collapsing text must be laid out again for that.</summary>
    void Dirty(StateMember member)
    {
        if (collapse || HasStage(RevealStage.Analysis) || HasStage(RevealStage.Layout)) MarkTextDirty(member);
        else MarkRenderDirty(hasRanges: true, member);
    }

    /// <summary>Letters that are revealed one by one are shaped apart.</summary>
    void ApplyUnitChange(StateMember member)
    {
        SyncNumberedUnit();
        MarkTextDirty(member);
    }

    void ApplyProviderChange(StateMember member)
    {
        if (IsInitialized) Watch(provider);
        ResetAnimations();
        MarkTextDirty(member);
    }

    void OnProviderStateChanged(IStateChangeSource source, in StateChange change) => MarkNestedStateChanged(GlyphoraDirty.Mesh, source, change);

    void Watch(IRevealHandlerProvider? next)
    {
        watched?.Changed -= OnCatalogChanged;
        watched = next;
        watched?.Changed += OnCatalogChanged;
    }

    void OnCatalogChanged(INamedCatalog<RevealHandlerEntry> catalog, in NamedCatalogChange<RevealHandlerEntry> change)
    {
        if (!change.IsStructural && !change.AffectsResolution) MarkMeshDirty(Members.Provider);
        else if (change.Concerns(referencedNames)) MarkTextDirty(Members.Provider);
    }
}
