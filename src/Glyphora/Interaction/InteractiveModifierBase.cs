using System.Runtime.InteropServices;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// A modifier whose ranges react to pointers and keys. It draws nothing: <see cref="GlyphoraInteractions"/> tells it what happens to its ranges,
/// and its rules make other modifiers of its graph show that. In a text that is written a press on a range is for the text as well: it places the caret.
/// </summary>
[GenerateParameters]
public abstract partial class InteractiveModifierBase : BaseModifier, IModifierCommitChanges
{
    /// <summary>In place of the one that the source of a range names.</summary>
    [StateProperty(nameof(MarkMeshDirty))] RangeChannel? channel;
    [StateProperty(nameof(MarkMeshDirty))] CursorType hoverCursor = CursorType.Link;

    /// <summary>Where ranges overlap, the highest wins; then the later style, then the shorter range.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] int interactionPriority;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] RangeInteractionScope activationScope = RangeInteractionScope.Entity;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitVector2 hitPadding = new(default, UnitKind.Em);
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitVector2 minimumHitSize;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] WrappedGapPolicy wrappedGapPolicy;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] RangeWhitespacePolicy whitespacePolicy;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] InlineObjectPolicy inlineObjectPolicy;

    /// <summary>Names a <see cref="PointerRoutingProfile"/>.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Options("@pointerRouting")] string? routingProfile = "interactive";
    [StateProperty(nameof(MarkMeshDirty)), Parameter] bool focusable = true;
    [StateList(nameof(ApplyRulesChange))] List<RangeStateRule?>? rules;
    [StateProperty(nameof(MarkMeshDirty))] RangeNavigationOrder navigationOrder;
    [StateProperty(nameof(MarkMeshDirty))] RangeNavigationGroup navigationGroup;
    [StateProperty(nameof(MarkMeshDirty))] bool wrapNavigation;

    readonly List<InteractiveRange> ranges = [];
    ReferenceBinding<RangeStateRule>? subscribedRules;
    RangeInteractionEvents? events;

    /// <summary>The rules haven't seen the ranges of the last pass yet.</summary>
    bool hasNewRanges;

    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Content;

    ReferenceBinding<RangeStateRule> SubscribedRules => subscribedRules ??=
        new(rule => rule.AddConfigurationListener(ApplyRulesChange), rule => rule.RemoveConfigurationListener(ApplyRulesChange));

    /// <summary>What happens to the ranges of this modifier.</summary>
    public RangeInteractionEvents Events => events ??= new();

    public ReadOnlySpan<InteractiveRange> InteractiveRanges => CollectionsMarshal.AsSpan(ranges);

    /// <summary>Whether a right click or a long press on its ranges is for a listener or a rule.</summary>
    internal bool AwaitsContext => events is { AwaitsContext: true } || rules?.Exists(static rule => rule is { Trigger: RangeRuleEvent.ContextRequested }) == true;

    public virtual bool TryGetRange(int cluster, out InteractiveRange range)
    {
        foreach (var candidate in ranges)
        {
            if (!candidate.Contains(cluster)) continue;
            range = candidate;
            return true;
        }
        range = InteractiveRange.None;
        return false;
    }

    public RangeState GetRangeState(in InteractiveRange range) =>
        GlyphoraInteractions.TryGet(Owner, out var interactions) ? interactions.GetState(this, range) : RangeState.Normal;

    /// <summary>Has the rules follow their targets into a graph whose nodes got new identities.</summary>
    public void RemapRuleTargets(IReadOnlyDictionary<StateNodeId, StateNodeId> identities)
    {
        foreach (var change in Rules.OfType<RangeStateRule>().SelectMany(rule => rule.Changes)) change?.RemapTargetNode(identities);
    }

    /// <summary>A range that isn't enabled can't be hit.</summary>
    protected virtual bool IsRangeEnabled(in InteractiveRange range) => true;

    /// <summary>Pointers don't reach the ranges at the moment: what is done there is for the text.</summary>
    internal virtual bool YieldsPointers => false;

    /// <summary>What pointers do to the ranges they do to the text as well: otherwise the next letter would go elsewhere than where somebody has clicked.</summary>
    internal virtual bool SharesPointers => IsTextWritten;

    private protected bool IsTextWritten => Owner?.GetComponent<GlyphoraEditable>() is { CanBeEdited: true, ReadOnly: false };

    protected virtual void HandleRangesRebuilt() { }

    /// <summary>For what no listener has handled.</summary>
    protected virtual void HandleInteraction(RangeInteraction interaction) { }

    /// <summary>Comes last, unless a listener prevented it.</summary>
    protected virtual void HandleDefaultAction(RangeInteraction interaction) { }

    protected internal virtual ReadOnlySpan<RangeGestureRecognizer?> GetGestureRecognizers() => [];

    internal override void SetChangeSink(IModifierChangeSink? sink)
    {
        base.SetChangeSink(sink);
        if (!IsInitialized) FollowRulesOfPreset();
    }

    protected override void OnEnable()
    {
        ValidateAndBindRules();
        GlyphoraInteractions.For(Owner!).Register(this);
    }

    // Texts are parsed on any thread, but rules and cursors belong to the main one: they are seen to there, later.
    protected override void OnDisable()
    {
        subscribedRules?.Clear();
        if (Owner is not { } text || !text.TryGetAttachment<GlyphoraInteractions>(out var interactions)) return;
        interactions.Unregister(this);
        text.QueuePostCommit(() => Retire(text));
    }

    protected override void OnDestroy()
    {
        var text = Owner;
        if (MainThread.IsCurrent) Retire(text);
        else MainThread.Post(() => Retire(text));
    }

    void Retire(GlyphoraBase? text)
    {
        if (IsInitialized && Owner == text) return;
        if (GlyphoraRanges.TryGet(text, out var registry)) registry.Retire(this);
        if (IsInitialized) return;
        Cursors.Release(this);
        ranges.Clear();
        HandleRangesRebuilt();
    }

    protected override void BeforeApply()
    {
        ranges.Clear();
        hasNewRanges = true;
        if (GlyphoraInteractions.TryGet(Owner, out var interactions)) interactions.MarkRangesDirty();
    }

    /// <summary>Already the first mesh of a range shows its rules: a spoiler must not be seen for a frame.</summary>
    protected internal override void PrepareForParallel()
    {
        if (hasNewRanges && IsInitialized) RouterRangesRebuilt();
    }

    protected override void OnApply(in RangeApplyContext context) => AddRange(context, context.PrimaryValue);

    protected void AddRange(in RangeApplyContext context, string? primaryValue) => ranges.Add(new(context.Identity, context.Segment)
    {
        Payload = context.Payload, PrimaryValue = primaryValue, Source = context.Source, Revision = context.Revision,
        Channel = EngineObject.Exists(channel) ? channel : context.Channel,
        Settings = new(
            Param.InteractionPriority.Resolve(this, context), Param.ActivationScope.Resolve(this, context), Param.HitPadding.Resolve(this, context),
            Param.MinimumHitSize.Resolve(this, context), Param.WrappedGapPolicy.Resolve(this, context), Param.WhitespacePolicy.Resolve(this, context),
            Param.InlineObjectPolicy.Resolve(this, context), new(Param.RoutingProfile.Resolve(this, context)), Param.Focusable.Resolve(this, context)),
    });

    void ValidateAndBindRules()
    {
        BaseModifier root = this;
        while (root.AttachmentParent is { } parent) root = parent;
        ModifierGraphValidator.ThrowIfInvalid(root);
        SubscribedRules.Reconcile(rules);
    }

    /// <summary>Without a text nothing enables it, but the texts that use the preset hear of each change in a rule.</summary>
    void FollowRulesOfPreset() => SubscribedRules.Reconcile(ChangeSink is not null && Owner is null ? rules : null);

    void ApplyRulesChange()
    {
        if (!IsInitialized)
        {
            FollowRulesOfPreset();
            MarkMeshDirty(default);
            return;
        }
        ValidateAndBindRules();
        GlyphoraRanges.For(Owner!).Replace(this, rules);
    }

    internal bool RouterIsEnabled(in InteractiveRange range) => IsRangeEnabled(range);
    internal void RouterDefaultAction(RangeInteraction interaction) => HandleDefaultAction(interaction);

    internal void RouterRangesRebuilt()
    {
        hasNewRanges = false;
        HandleRangesRebuilt();
        if (rules is not { Count: > 0 }) return;
        var registry = GlyphoraRanges.For(Owner!);
        if (registry.IsRegistered(this)) registry.Synchronize(this);
        else registry.Register(this, rules);
    }

    internal void RouterDispatch(RangeInteraction interaction)
    {
        events?.Raise(interaction);
        if (!interaction.Handled) HandleInteraction(interaction);
    }

    internal void RouterRefreshCursor(bool engaged)
    {
        if (engaged && hoverCursor != CursorType.Default) Cursors.Claim(this, hoverCursor);
        else Cursors.Release(this);
    }
}
