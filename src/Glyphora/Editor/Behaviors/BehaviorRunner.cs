namespace Halvane;

/// <summary>
/// Runs the behaviors of an editor: its own, then its copies of those of each preset. They hear of edits and keys in that order, and each finds the
/// editor's settings as those before it have left them. To keep it so, one that changes is enabled anew together with all behind it.
/// One that fails is logged, and the others work without it: a password must not be read because something beside it is missing.
/// </summary>
sealed class BehaviorRunner(GlyphoraEditable editor)
{
    static readonly SourceAudienceMap<InputBehaviorPreset, BehaviorRunner> presetAudiences = new(static preset => new PresetAudience(preset));

    readonly List<BehaviorPresetBinding> presets = [];
    readonly List<SourceMembership<InputBehaviorPreset, BehaviorRunner>> presetSubscriptions = [];
    readonly List<InputBehavior> running = [];
    bool isRunning;

    /// <summary>All behaviors in their order. Those of presets are there once the editor has been enabled.</summary>
    public IEnumerable<InputBehavior> All => editor.Behaviors.Concat(presets.SelectMany(binding => binding.Copies));

    public void Start()
    {
        isRunning = true;
        FollowPresets();
    }

    public void Stop()
    {
        isRunning = false;
        StopFrom(0);
        presetAudiences.LeaveAll(presetSubscriptions);
    }

    /// <summary>The editor's list of presets was changed. A preset that only moved keeps its copies.</summary>
    public void FollowPresets()
    {
        if (!isRunning) return;
        var bindings = editor.BehaviorPresets.Select(preset => presets.Find(binding => binding.Source == preset) ?? new(preset)).ToArray();
        presets.Clear();
        presets.AddRange(bindings);
        foreach (var binding in bindings)
            if (binding.IsStale) Cleanup.Logged(binding.Resync, editor);
        Reconcile();
        presetAudiences.Reconcile(presetSubscriptions, editor.BehaviorPresets, this);
    }

    /// <summary>Other behaviors are wanted. Those that still stand where they stood run on.</summary>
    public void Reconcile()
    {
        if (!isRunning) return;
        StopFrom(running.Zip(All).TakeWhile(pair => pair.First == pair.Second).Count());
        // Being enabled, a behavior may change the list.
        while (isRunning && All.ElementAtOrDefault(running.Count) is { } next)
        {
            next.SetOwner(editor, editor);
            running.Add(next);
            Cleanup.Logged(next.Enable, editor);
        }
    }

    /// <summary>A setting of a behavior was changed.</summary>
    public void Restart(InputBehavior behavior)
    {
        if (!isRunning || running.IndexOf(behavior) is not (>= 0 and var index)) return;
        var (hasMarkupView, selection) = (editor.HasMarkupView, editor.Selection);
        StopFrom(index);
        Reconcile();
        // If one of them shows the markup, that was gone meanwhile, and a caret inside a tag with it.
        if (hasMarkupView && editor.HasMarkupView) editor.StoreSelection(selection.Clamp(editor.CodepointCount), SelectionEvents.Normalize);
    }

    void StopFrom(int index)
    {
        while (running.Count > index)
        {
            var last = running[^1];
            running.RemoveAt(running.Count - 1);
            Cleanup.Logged(
                () =>
                {
                    last.Disable();
                    last.SetOwner(null, null);
                },
                editor);
        }
    }

    void OnPresetChanged(InputBehaviorPreset preset, in InputBehaviorPresetChange change)
    {
        presets.Find(binding => binding.Source == preset)?.Follow(change);
        Reconcile();
    }

    /// <summary>The editors that use one preset. They hear of its changes through one subscription.</summary>
    sealed class PresetAudience(InputBehaviorPreset preset) : SourceAudience<InputBehaviorPreset, BehaviorRunner>(preset)
    {
        protected override void Attach()
        {
            // One that was made in code listens to its behaviors from now on.
            Source.Enable();
            Source.DeltaChanged += OnChanged;
        }

        protected override void Detach() => Source.DeltaChanged -= OnChanged;

        void OnChanged(InputBehaviorPreset source, in InputBehaviorPresetChange change) =>
            Dispatch(static (runner, in notice) => runner.OnPresetChanged(notice.source, notice.change), (source, change));
    }
}
