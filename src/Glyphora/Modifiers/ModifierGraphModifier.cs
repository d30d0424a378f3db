/*
 * Runs a preset's graph for one text through a runtime copy. SetOwner makes the copy or brings it
 * up to date when a text arrives, and lifecycle and apply calls are then passed on to the copy's
 * root. While this modifier follows the preset, changes arrive through the shared audience in
 * OnPresetChanged, which replays them on the copy or, where that fails, builds a new one.
 * FollowPreset decides on the membership from the preset, the owner, the sink and isReleased, so
 * it has to run after one of them changes.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Does what the graph in a preset does. It works with a copy of the graph and keeps it like the preset.</summary>
public sealed partial class ModifierGraphModifier : BaseModifier
{
    /// <summary>All that use one preset listen to it together.</summary>
    sealed class PresetAudience(ModifierGraphPreset preset) : SourceAudience<ModifierGraphPreset, ModifierGraphModifier>(preset)
    {
        protected override void Attach()
        {
            // One that was made in code listens to its modifiers from now on.
            Source.Enable();
            Source.NodeChanged += OnChanged;
        }

        protected override void Detach() => Source.NodeChanged -= OnChanged;

        void OnChanged(ModifierGraphPreset preset, in ModifierGraphPresetChange change) =>
            Dispatch(static (member, in change) => member.OnPresetChanged(in change), in change);
    }

    const string PresetMissing = $"{nameof(ModifierGraphModifier)} requires a preset.";

    static readonly SourceAudienceMap<ModifierGraphPreset, ModifierGraphModifier> audiences = new(static preset => new PresetAudience(preset));

    [StateProperty(nameof(ApplyPresetChange), Validator = nameof(ValidatePreset))] ModifierGraphPreset? preset;

    SourceMembership<ModifierGraphPreset, ModifierGraphModifier> membership;

    /// <summary>The copy's root, alone.</summary>
    BaseModifier[]? runtimeGraph;

    /// <summary>The preset's version that the copy is like.</summary>
    int runtimeVersion;

    /// <summary>It has had a text. If that failed, there is still a sink, and a change of the preset may bring the text back.</summary>
    bool isReleased;

    BaseModifier? RuntimeRoot => runtimeGraph?[0];

    public override IReadOnlyList<BaseModifier?>? Children => runtimeGraph;
    /// <summary>
    /// The copy is not state of this modifier, so a walk limited to owned parts ends here.
    /// </summary>
    public override IReadOnlyList<BaseModifier?>? OwnedChildren => null;
    public override bool SubdividesParameters => GraphRoot?.SubdividesParameters ?? false;
    public override string Signature => $"preset({GraphRoot?.Signature ?? "missing"})";
    /// <summary>
    /// Two modifiers without a graph do not match, because a null result is not true.
    /// </summary>
    public override bool SignatureMatches(BaseModifier? other) =>
        other is ModifierGraphModifier { GraphRoot: var root } && GraphRoot?.SignatureMatches(root) == true;

    /// <summary>
    /// As long as there is no copy, the preset's own root answers for the signature and the
    /// parameters.
    /// </summary>
    BaseModifier? GraphRoot => RuntimeRoot ?? preset?.Root;

    internal override void SetOwner(GlyphoraBase? owner, IModifierChangeSink? sink)
    {
        if (!EngineObject.Exists(owner))
        {
            // The copy only loses its text and is kept, so the next SetOwner can use it again.
            RuntimeRoot?.SetOwner(null, null);
            // Owner has to be read before the base call takes it away.
            isReleased |= Owner is not null;
            base.SetOwner(null, sink);
            FollowPreset();
            return;
        }
        base.SetOwner(owner, sink);
        isReleased = false;
        try
        {
            FollowPreset();
            if (!EngineObject.Exists(preset)) throw new InvalidOperationException(PresetMissing);
            // A copy with the preset's version is used as it is; another is replayed or replaced
            // first.
            if (RuntimeRoot is null || runtimeVersion != preset.Version) Synchronize(preset);
            RuntimeRoot!.SetOwner(owner, ChangeSink);
        }
        catch
        {
            DisposeRuntimeGraph();
            // This lets a sink given later through SetChangeSink bring back the membership,
            // although there is no owner.
            isReleased = true;
            base.SetOwner(null, null);
            FollowPreset();
            throw;
        }
    }

    internal override void SetChangeSink(IModifierChangeSink? sink)
    {
        base.SetChangeSink(sink);
        isReleased &= sink is not null;
        FollowPreset();
    }

    protected internal override void PrepareForParallel() => RuntimeRoot?.PrepareForParallel();

    protected override void OnEnable()
    {
        // The copy comes from SetOwner, so enabling without one throws.
        if (RuntimeRoot is not { } root) throw new InvalidOperationException("Modifier graph runtime was not created before modifier preparation.");
        root.Disable();
        root.Prepare();
    }

    protected override void OnDisable() => RuntimeRoot?.Disable();
    protected override void OnDestroy() => RuntimeRoot?.Destroy();

    protected override void OnApply(in RangeApplyContext context) =>
        (RuntimeRoot ?? throw new InvalidOperationException(PresetMissing)).Apply(in context, CurrentApplyCycle);

    /// <summary>
    /// Only the topology is checked here, and a null preset passes. Rules and nested presets are
    /// checked when CreateRuntimeRoot validates the preset.
    /// </summary>
    static void ValidatePreset(ModifierGraphPreset? candidate) => ModifierGraphValidator.ThrowIfInvalidTopology(candidate?.Root);

    void ApplyPresetChange()
    {
        FollowPreset();
        // Without a text the copy is just dropped, and the next SetOwner makes another. With a
        // text a new one is needed at once, so a missing preset throws.
        if (Owner is null) DisposeRuntimeGraph();
        else ReplaceRuntimeGraph(preset);
        MarkStructureChanged();
    }

    void FollowPreset() => audiences.Rewire(ref membership, ChangeSink is not null && (Owner is not null || isReleased) ? preset : null, this);

    void OnPresetChanged(in ModifierGraphPresetChange change)
    {
        // The copy catches up when a text has it again.
        if (Owner is null) MarkStructureChanged();
        else if (change is { Structural: false, Modifier: { } authored, Source: { } source, Member.IsValid: true }
            && ModifierGraph.TryReplayState(RuntimeRoot, authored, source, change.Member))
        {
            // If the change took the preset from version 4 to 5, the copy now counts as 5 and the
            // next SetOwner does not synchronize again.
            runtimeVersion = preset!.Version;
            // The modifier in the copy has told of it itself, unless only something inside it changed that nobody listens to yet.
            if (RuntimeRoot is not { IsInitialized: true } && source != authored)
                ChangeSink?.MarkModifierChanged(this, change.Flags, null, default, structural: false);
        }
        else if (!Synchronize(preset!))
        {
            MarkStructureChanged();
        }
    }

    /// <summary>Makes the copy like the preset's graph; false when that took a new copy.</summary>
    bool Synchronize(ModifierGraphPreset source)
    {
        // Read before the replay, so that a change arriving during it leaves the copy with an
        // older number, and the next SetOwner synchronizes again.
        var version = source.Version;
        if (RuntimeRoot is not { } root || !StateCopy.TryReplay(root, source.Root))
        {
            ReplaceRuntimeGraph(source);
            return false;
        }
        runtimeVersion = version;
        return true;
    }

    void ReplaceRuntimeGraph(ModifierGraphPreset? source)
    {
        if (!EngineObject.Exists(source)) throw new InvalidOperationException(PresetMissing);
        var version = source.Version;
        var root = ModifierGraphPreset.CreateRuntimeRoot(source);
        // The new root gets its text and is prepared before the field changes, so a failure here
        // releases it and leaves the previous copy in use.
        try
        {
            root.SetOwner(Owner, ChangeSink);
            if (IsInitialized) root.Prepare();
        }
        catch
        {
            ReleaseRuntimeGraph(root);
            throw;
        }
        var previous = RuntimeRoot;
        (runtimeGraph, runtimeVersion) = ([root], version);
        root.AttachmentParent = this;
        ReleaseRuntimeGraph(previous);
    }

    void DisposeRuntimeGraph()
    {
        var root = RuntimeRoot;
        // Cleared before the release, so Children no longer shows a graph that is being destroyed
        // and a second call finds nothing to do.
        runtimeGraph = null;
        ReleaseRuntimeGraph(root);
    }

    static void ReleaseRuntimeGraph(BaseModifier? root)
    {
        if (root is null) return;
        if (!MainThread.IsCurrent)
        {
            // The release is only queued here, so the root may still be undestroyed when the
            // caller goes on.
            MainThread.Post(() => ReleaseRuntimeGraph(root));
            return;
        }
        root.AttachmentParent = null;
        try
        {
            root.Destroy();
        }
        finally
        {
            // Both steps run even if Destroy throws. Nested copies need a disposal of their own,
            // since losing the owner takes only the text from them.
            try { DisposeReferencedRuntimeGraphs(root); }
            finally { root.SetOwner(null, null); }
        }
    }

    static void DisposeReferencedRuntimeGraphs(BaseModifier? root)
    {
        // The walk stops at a reference: its children are its copy, and the release of that copy
        // searches it for further references in turn.
        if (root is ModifierGraphModifier reference) reference.DisposeRuntimeGraph();
        else for (var i = 0; i < root?.Children?.Count; i++) DisposeReferencedRuntimeGraphs(root.Children[i]);
    }
}
