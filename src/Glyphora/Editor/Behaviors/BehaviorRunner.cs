namespace Halvane;

/// <summary>
/// Runs the behaviors of an editor. They hear of edits and keys in the order in which they were enabled: the editor's own, then its copies of those
/// of each preset. To keep that order, one that changes is enabled anew together with all behind it.
/// </summary>
sealed class BehaviorRunner
{
    static readonly SourceAudienceMap<InputBehaviorPreset, BehaviorRunner> presetAudiences = new(static preset => new PresetAudience(preset));

    readonly GlyphoraEditable editor;
    readonly List<BehaviorPresetBinding> presets = [];
    readonly List<SourceMembership<InputBehaviorPreset, BehaviorRunner>> presetSubscriptions = [];
    readonly Chain localChain, presetChain;
    bool isRunning;

    public BehaviorRunner(GlyphoraEditable editor)
    {
        this.editor = editor;
        localChain = new(this, () => editor.Behaviors);
        presetChain = new(this, () => [.. PresetCopies]);
    }

    /// <summary>This editor's copies of the behaviors of its presets, once it has been enabled.</summary>
    public IEnumerable<InputBehavior> PresetCopies => presets.SelectMany(binding => binding.Copies);

    public void Start()
    {
        isRunning = true;
        localChain.Reconcile();
        FollowPresets();
    }

    public void Stop()
    {
        isRunning = false;
        presetChain.StopFrom(0);
        localChain.StopFrom(0);
        presetAudiences.LeaveAll(presetSubscriptions);
    }

    /// <summary>The editor's own list of behaviors was changed.</summary>
    public void FollowBehaviors()
    {
        if (isRunning) localChain.Reconcile();
    }

    /// <summary>The editor's list of presets was changed. A preset that only moved keeps its copies.</summary>
    public void FollowPresets()
    {
        if (!isRunning) return;
        var bindings = editor.BehaviorPresets.Select(preset => presets.Find(binding => binding.Source == preset) ?? new(preset)).ToArray();
        presets.Clear();
        presets.AddRange(bindings);
        foreach (var binding in bindings)
            if (binding.IsStale) binding.Resync();
        presetChain.Reconcile();
        presetAudiences.Reconcile(presetSubscriptions, editor.BehaviorPresets, this);
    }

    /// <summary>A setting of a behavior was changed.</summary>
    public void Restart(InputBehavior behavior)
    {
        if (!isRunning) return;
        localChain.Restart(behavior);
        presetChain.Restart(behavior);
    }

    void OnPresetChanged(InputBehaviorPreset preset, in InputBehaviorPresetChange change)
    {
        presets.Find(binding => binding.Source == preset)?.Follow(change);
        presetChain.Reconcile();
    }

    /// <summary>The editors that use one preset. They hear of its changes through one subscription.</summary>
    sealed class PresetAudience(InputBehaviorPreset preset) : SourceAudience<InputBehaviorPreset, BehaviorRunner>(preset)
    {
        protected override void Attach() => Source.DeltaChanged += OnChanged;
        protected override void Detach() => Source.DeltaChanged -= OnChanged;

        void OnChanged(InputBehaviorPreset source, in InputBehaviorPresetChange change) =>
            Dispatch(static (runner, in notice) => runner.OnPresetChanged(notice.source, notice.change), (source, change));
    }

    /// <summary>Behaviors that run, in the order of a list.</summary>
    sealed class Chain(BehaviorRunner runner, Func<IReadOnlyList<InputBehavior>> wanted)
    {
        readonly List<InputBehavior> running = [];

        /// <summary>Those that still stand where they stood run on.</summary>
        public void Reconcile()
        {
            StopFrom(running.Zip(wanted()).TakeWhile(pair => pair.First == pair.Second).Count());
            // Being enabled, a behavior may change the list.
            while (runner.isRunning && wanted() is var list && running.Count < list.Count)
            {
                var next = list[running.Count];
                next.SetOwner(runner.editor, runner.editor);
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
