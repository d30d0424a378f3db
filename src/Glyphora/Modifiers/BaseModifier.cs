using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Something that can be done to parts of a text: a weight, a colour, a link, a movement. It belongs to one text at most, is prepared before
/// the first use, applied to each of its ranges, and destroyed with what it made. Modifiers form graphs; a copy of one keeps its identity.
/// </summary>
[StateHierarchy]
public abstract partial class BaseModifier : IStateIdentity
{
    [StatePassive] StateNodeId modifierNodeId = StateNodeId.Create();

    bool hasResources;
    (string, UnitKind)? unitWarnedFor;

    public StateNodeId NodeId => modifierNodeId.IsValid ? modifierNodeId : RenewNodeId();

    public GlyphoraBase? Owner { get; private set; }

    /// <summary>Who is told of changes: by default the owner's parser.</summary>
    public IModifierChangeSink? ChangeSink { get; private set; }

    /// <summary>The modifier that this one is a part of.</summary>
    public BaseModifier? AttachmentParent { get; internal set; }

    public bool IsInitialized { get; private set; }

    /// <summary>Somebody works on the modifier in an editor.</summary>
    public bool IsAuthoring => StateAuthoring.IsActive;

    /// <summary>The last pass in which the modifier was applied; 0 before the first.</summary>
    public int CurrentApplyCycle { get; private set; }

    private protected GlyphoraBuffers? Buffers { get; private set; }

    /// <summary>Decides between modifiers with equal turns, for <see cref="OrderedEvent"/>.</summary>
    private protected int StyleRank { get; private set; }

    /// <summary>The font size that advances and margins count in.</summary>
    private protected float ShapingEm => Buffers!.shapingFontSize > 0 ? Buffers.shapingFontSize : Owner!.FontSize;

    /// <summary>The parts of the modifier, in the order in which they apply; null when it has none.</summary>
    public virtual IReadOnlyList<BaseModifier?>? Children => null;

    /// <summary>Those parts that are the modifier's own state.</summary>
    public virtual IReadOnlyList<BaseModifier?>? OwnedChildren => Children;

    /// <summary>Whether each part gets its own group of the parameters.</summary>
    public virtual bool SubdividesParameters => false;

    internal virtual ModifierParameters ParametersOfChild(int index, in ModifierParameters parameters) => parameters;

    /// <summary>Puts a thing of its own into the text, as a picture, rather than changing what stands there: its tag needs no end.</summary>
    internal virtual bool IsSingleThing => Children?.Any(static part => part?.IsSingleThing == true) == true;

    /// <summary>Modifiers with the same identity write the same data, so they are always applied together.</summary>
    public virtual object? ChannelIdentity => null;

    public virtual ParameterDescriptorSet Descriptors => ParameterDescriptorSet.None;

    /// <summary>Where a range has the token that belongs at a place: markup may leave out some that come before it. Negative when it is left out itself.</summary>
    internal virtual int PlaceOfToken(int place, in ModifierParameters parameters) => place;

    /// <summary>Names the kind of modifier, its parts included.</summary>
    public virtual string Signature => GetType().FullName!;

    public virtual bool SignatureMatches(BaseModifier? other) => other?.GetType() == GetType();

    public bool SameStateIdentity(object other) => other is BaseModifier modifier && modifier.NodeId == NodeId;

    public StateNodeId RenewNodeId() => modifierNodeId = StateNodeId.Create();

    /// <summary>Fills a list with the ranges that the modifier has in its text, in the order of the text.</summary>
    public void GetRanges(List<ModifierRange> results)
    {
        ArgumentNullException.ThrowIfNull(results);
        results.Clear();
        if (!EngineObject.Exists(Owner) || Owner.AttributeParser is not { } parser)
            throw new InvalidOperationException($"{GetType().Name} is not attached to a text component.");
        parser.CollectRangesFor(this, results);
        PutInTextOrder(results);
    }

    /// <summary>Markup comes by its ends, an inner pair before the one around it, and what code has set as it was set.</summary>
    static void PutInTextOrder(List<ModifierRange> ranges)
    {
        for (var i = 1; i < ranges.Count; i++)
        {
            var (earlier, later) = (ranges[i - 1].Range, ranges[i].Range);
            if (earlier.start < later.start || earlier.start == later.start && earlier.length > later.length) continue;
            ModifierRange[] sorted = [.. Enumerable.Reverse(ranges).OrderBy(static range => range.Range.start).ThenByDescending(static range => range.Range.length)];
            sorted.CopyTo(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(ranges));
            return;
        }
    }

    public RangeQuery Ranges() => RangeQuery.For(this);

    /// <summary>Takes a share of a parameter on all ranges of the modifier, present and future.</summary>
    public OwnedParameterSet<TModifier, TValue> Own<TModifier, TValue>(
        ParameterDescriptor<TModifier, TValue> parameter, ParameterComposition composition = ParameterComposition.Replace, int priority = 0)
        where TModifier : BaseModifier => Ranges().Own(parameter, composition, priority);

    /// <summary>Whether a change of a length in pixels is one in pixels: "-3" is a change.</summary>
    private protected virtual bool TakesChanges => true;

    /// <summary>Says that a parameter takes a unit that it doesn't know for another.</summary>
    internal void CheckUnit(string parameter, string offered, UnitKind unit)
    {
        if (unit == UnitKind.Absolute || unit == UnitKind.Delta && TakesChanges) return;
        if (offered.Contains(UnitNames.Name(unit)) || unitWarnedFor == (parameter, unit)) return;
        unitWarnedFor = (parameter, unit);
        Log.Warning($"[{GetType().Name}] '{parameter}' knows no {UnitNames.Name(unit)}, and takes the number for another unit. It can be given in {offered}.", Owner);
    }

    /// <summary>Gives the modifier to a text, or with null takes it away.</summary>
    internal virtual void SetOwner(GlyphoraBase? owner, IModifierChangeSink? sink)
    {
        sink ??= owner?.AttributeParser;
        if (EngineObject.Exists(owner) && AttachmentParent is null) ModifierGraphValidator.ThrowIfInvalidTopology(this);
        ReconcileStateLinks(retain: sink is not null && owner is null);

        if (owner != Owner) CurrentApplyCycle = 0;
        var isReleased = Owner is not null && owner is null;
        (Owner, Buffers, ChangeSink) = (owner, owner?.Buffers, sink);
        if (isReleased) OnOwnerReleased();
    }

    internal virtual void SetChangeSink(IModifierChangeSink? sink)
    {
        if (sink is not null && AttachmentParent is null) ModifierGraphValidator.ThrowIfInvalidTopology(this);
        SetChangeSinkAfterValidation(sink);
    }

    private protected void SetChangeSinkAfterValidation(IModifierChangeSink? sink)
    {
        ReconcileStateLinks(retain: sink is not null && Owner is null);
        ChangeSink = sink;
    }

    /// <summary>Makes the modifier ready to apply.</summary>
    internal void Prepare()
    {
        if (IsInitialized) return;
        if (!EngineObject.Exists(Owner))
            throw new InvalidOperationException($"{GetType().FullName} cannot be prepared without a Glyphora owner.");
        if (AttachmentParent is null) ModifierGraphValidator.ThrowIfInvalidTopology(this);

        IsInitialized = hasResources = true;
        StyleRank = Owner.AttributeParser?.RankOf(this) ?? 0;
        try
        {
            OnEnable();
        }
        catch
        {
            try { Destroy(); }
            catch (Exception second) { Log.Exception(second); }
            throw;
        }
    }

    /// <summary>Undoes <see cref="Prepare"/>, but keeps what was made for it.</summary>
    internal void Disable()
    {
        if (!IsInitialized) return;
        try { OnDisable(); }
        finally { IsInitialized = false; }
    }

    internal void Destroy()
    {
        try
        {
            Disable();
        }
        finally
        {
            if (hasResources)
            {
                hasResources = false;
                OnDestroy();
            }
        }
    }

    /// <summary>Applies the modifier to one range. The number of the pass is the same for all ranges of it.</summary>
    internal void Apply(in RangeApplyContext context, int cycle)
    {
        BeginApply(cycle);
        OnApply(in context);
    }

    internal void BeginApply(int cycle)
    {
        if (cycle == CurrentApplyCycle) return;
        CurrentApplyCycle = cycle;
        BeforeApply();
        for (var i = 0; i < Children?.Count; i++) Children[i]?.BeginApply(cycle);
    }

    protected virtual void OnEnable() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }
    protected virtual void OnOwnerReleased() { }

    /// <summary>Once for each pass, before the first range.</summary>
    protected virtual void BeforeApply() { }

    /// <summary>Once for each range.</summary>
    protected virtual void OnApply(in RangeApplyContext context) { }

    /// <summary>The last moment on the main thread before other threads make the mesh: keep here what they will read.</summary>
    protected internal virtual void PrepareForParallel() { }

    /// <summary>Repeats a change inside the authored modifier on this copy of it, where the class knows how.</summary>
    protected internal virtual bool ReplayNestedStateMember(BaseModifier authoredModifier, IStateMemberReplay source, StateMember member) => false;

    /// <summary>Listens to the objects inside only while somebody wants the changes and no text applies the modifier.</summary>
    void ReconcileStateLinks(bool retain)
    {
        var retained = ChangeSink is not null && Owner is null;
        if (retain == retained || this is not IStateLinkGraph graph) return;
        if (retain) graph.RetainStateLinks();
        else graph.ReleaseStateLinks();
    }
}
