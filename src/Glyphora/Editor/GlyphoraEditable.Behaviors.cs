namespace Halvane;

// Behaviors hear of edits and keys in the order in which they were enabled: the editor's own, then its copies of those of each preset. To keep
// that order, one that changes is enabled anew together with all behind it.
partial class GlyphoraEditable : IInputBehaviorChangeSink
{
    static readonly SourceAudienceMap<InputBehaviorPreset, GlyphoraEditable> behaviorPresetAudiences = new(static preset => new BehaviorPresetAudience(preset));

    [StateList(nameof(ApplyLocalBehaviorsChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    TypedList<InputBehavior> behaviors = [];

    /// <summary>Behaviors that many editors share. Each runs copies, so that what they remember stays its own.</summary>
    [StateList(nameof(ApplyBehaviorPresetsChange), AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<InputBehaviorPreset> behaviorPresets = [];

    readonly List<BehaviorPresetBinding> runtimeBehaviorPresets = [];
    readonly List<SourceMembership<InputBehaviorPreset, GlyphoraEditable>> behaviorPresetSubscriptions = [];
    readonly BehaviorChain localChain, presetChain;
    bool behaviorsLive;

    IEnumerable<InputBehavior> AllBehaviors => behaviors.Concat(runtimeBehaviorPresets.SelectMany(binding => binding.Copies));

    /// <summary>Those of presets are found once the editor has been enabled.</summary>
    public T? GetBehavior<T>() where T : class => AllBehaviors.OfType<T>().FirstOrDefault();

    /// <summary>Adds them to a list, in their order.</summary>
    public void GetBehaviors<T>(List<T> results) where T : class => results.AddRange(AllBehaviors.OfType<T>());

    void IInputBehaviorChangeSink.MarkInputBehaviorChanged(InputBehavior behavior, IStateMemberReplay? source, StateMember member, bool structural)
    {
        if (!behaviorsLive) return;
        localChain.Restart(behavior);
        presetChain.Restart(behavior);
    }

    void EnableBehaviors()
    {
        behaviorsLive = true;
        localChain.Reconcile();
        ApplyBehaviorPresetsChange();
    }

    void DisableBehaviors()
    {
        behaviorsLive = false;
        presetChain.StopFrom(0);
        localChain.StopFrom(0);
        behaviorPresetAudiences.LeaveAll(behaviorPresetSubscriptions);
    }

    void ApplyLocalBehaviorsChange()
    {
        if (behaviorsLive) localChain.Reconcile();
    }

    /// <summary>A preset that only moved keeps its copies.</summary>
    void ApplyBehaviorPresetsChange()
    {
        if (!behaviorsLive) return;
        var bindings = behaviorPresets.Select(preset => runtimeBehaviorPresets.Find(binding => binding.Source == preset) ?? new(preset)).ToArray();
        runtimeBehaviorPresets.Clear();
        runtimeBehaviorPresets.AddRange(bindings);
        foreach (var binding in bindings)
            if (binding.IsStale) binding.Resync();
        presetChain.Reconcile();
        behaviorPresetAudiences.Reconcile(behaviorPresetSubscriptions, behaviorPresets, this);
    }

    void OnBehaviorPresetChanged(InputBehaviorPreset preset, in InputBehaviorPresetChange change)
    {
        runtimeBehaviorPresets.Find(binding => binding.Source == preset)?.Follow(change);
        presetChain.Reconcile();
    }

    /// <summary>The editors that use one preset. They hear of its changes through one subscription.</summary>
    sealed class BehaviorPresetAudience(InputBehaviorPreset preset) : SourceAudience<InputBehaviorPreset, GlyphoraEditable>(preset)
    {
        protected override void Attach() => Source.DeltaChanged += OnChanged;
        protected override void Detach() => Source.DeltaChanged -= OnChanged;

        void OnChanged(InputBehaviorPreset source, in InputBehaviorPresetChange change) =>
            Dispatch(static (editor, in notice) => editor.OnBehaviorPresetChanged(notice.source, notice.change), (source, change));
    }

    /// <summary>Behaviors that run, in the order of a list.</summary>
    sealed class BehaviorChain(GlyphoraEditable editor, Func<IReadOnlyList<InputBehavior>> wanted)
    {
        readonly List<InputBehavior> running = [];

        /// <summary>Those that still stand where they stood run on.</summary>
        public void Reconcile()
        {
            StopFrom(running.Zip(wanted()).TakeWhile(pair => pair.First == pair.Second).Count());
            // Being enabled, a behavior may change the list.
            while (editor.behaviorsLive && wanted() is var list && running.Count < list.Count)
            {
                var next = list[running.Count];
                next.SetOwner(editor, editor);
                running.Add(next);
                next.Enable();
            }
        }

        public void Restart(InputBehavior behavior)
        {
            if (running.IndexOf(behavior) is not (>= 0 and var index)) return;
            StopFrom(index);
            Reconcile();
        }

        public void StopFrom(int index)
        {
            while (running.Count > index)
            {
                var last = running[^1];
                running.RemoveAt(running.Count - 1);
                last.Disable();
                last.SetOwner(null, null);
            }
        }
    }
}
