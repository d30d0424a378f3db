using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The styles that apply to one text, in one list. The text's own are in it as they are; of each preset's there are copies, which follow the
/// changes of the preset. Nothing is copied before somebody asks.
/// </summary>
sealed class StyleRuntimeSet(GlyphoraBase owner) : IStyleChangeSink
{
    static readonly SourceAudienceMap<StylePreset, StyleRuntimeSet> presetAudiences = new(static preset => new PresetAudience(preset));

    readonly List<PresetBinding> bindings = [];
    readonly List<Style> liveStyles = [], nextStyles = [];
    readonly List<StylePreset> desiredPresets = [];
    readonly List<SourceMembership<StylePreset, StyleRuntimeSet>> subscriptions = [];
    ReferenceBinding<Style>? localSources;
    bool created, parserAttached, reconciling;

    /// <summary>A preset's change is being repeated: structural changes are only noted.</summary>
    bool suppressStructuralChanges, structuralChangeSuppressed;

    public IReadOnlyList<Style> Styles
    {
        get
        {
            EnsureCreated();
            return liveStyles;
        }
    }

    public void AttachParser()
    {
        EnsureCreated();
        if (parserAttached) return;
        if (owner.AttributeParser is null) throw new InvalidOperationException("Style runtime cannot attach without an attribute parser.");
        ReconcileParser(liveStyles);
        parserAttached = true;
    }

    public void DetachParser()
    {
        if (!parserAttached) return;
        parserAttached = false;
        ReconcileParser([]);
    }

    /// <summary>A text that has failed has let go of its modifiers, but the change of one may be what brings it back.</summary>
    public void ListenToReleased() => ListenToReleased(liveStyles);

    void ListenToReleased(List<Style> styles)
    {
        foreach (var style in styles)
            if (style.ChangeSink == this && style.Modifier is { Owner: null } released) released.SetChangeSink(style);
    }

    /// <summary>The text's own list of styles was replaced or changed.</summary>
    public void ReconcileLocal()
    {
        BindLocal();
        if (!created) owner.SetDirty(GlyphoraDirty.Text);
        else if (ReconcileLiveStyles()) PublishStructuralChange(setDirty: true);
    }

    /// <summary>The text's list of presets or the program's own preset was replaced or changed.</summary>
    public void ReconcilePresets(bool setDirty)
    {
        CollectDesiredPresets();
        if (owner.IsSubscribed) presetAudiences.Reconcile(subscriptions, desiredPresets, this);
        if (!created)
        {
            if (setDirty) owner.SetDirty(GlyphoraDirty.Text);
        }
        else if (ReconcileBindings()) PublishStructuralChange(setDirty);
    }

    public void Listen() => ReconcilePresets(setDirty: false);

    public void Unlisten()
    {
        presetAudiences.LeaveAll(subscriptions);
        desiredPresets.Clear();
    }

    public void Dispose()
    {
        Unlisten();
        if (created)
        {
            owner.StyleGraphRevision++;
            DetachParser();
            ReleaseBindingsFrom(0);
        }
        localSources?.Clear();
    }

    public void MarkStyleChanged(in StylePresetChange change)
    {
        if (reconciling) throw new InvalidOperationException("A style graph cannot mutate while its registrations are being reconciled.");
        if (!created) owner.SetDirty(change.Flags);
        else if (change.Structural) ApplyStructuralChange(in change);
        else if (change.Style is { Enabled: true, IsValid: true })
        {
            if (change.Modifier is null) owner.SetDirty(change.Flags);
            else GlyphoraModifierInvalidation.MarkModifierDirty(owner, change.Modifier, change.Flags);
        }
    }

    void ApplyStructuralChange(in StylePresetChange change)
    {
        if (suppressStructuralChanges) structuralChangeSuppressed = true;
        else if (change.StateSource == change.Style || change.Style is not null && !liveStyles.Contains(change.Style))
        {
            if (!parserAttached || ReconcileLiveStyles()) PublishStructuralChange(setDirty: true);
        }
        // A parser that knows the changed source marks the text itself.
        else if (change.Style is { Enabled: true, IsValid: true }) PublishStructuralChange(setDirty: !parserAttached || change.RangeSource is null);
    }

    void PublishStructuralChange(bool setDirty)
    {
        owner.StyleGraphRevision++;
        if (setDirty) owner.SetDirty(GlyphoraDirty.Text);
        if (parserAttached) owner.RaiseStyleGraphChanged();
    }

    void EnsureCreated()
    {
        if (created) return;
        try
        {
            if (owner.LocalStyles is { } styles) Style.ValidateCollection(styles, nameof(styles));
            BindLocal();
            if (owner.LocalPresets is { } stylePresets) StateListRules.ValidateReferences(stylePresets, false, false, nameof(stylePresets));
            CollectDesiredPresets();
            foreach (var preset in desiredPresets) bindings.Add(new(preset, this));
            ReconcileLiveStyles();
            created = true;
        }
        catch
        {
            ReleaseBindingsFrom(0);
            liveStyles.Clear();
            throw;
        }
    }

    void BindLocal() => (localSources ??= new(style => style.SetChangeSink(this), Disconnect)).Reconcile(owner.LocalStyles);

    void CollectDesiredPresets()
    {
        desiredPresets.Clear();
        for (var i = 0; i < owner.LocalPresets?.Count; i++)
            if (EngineObject.Exists(owner.LocalPresets[i])) desiredPresets.Add(owner.LocalPresets[i]);
        if (owner.GlobalStylePreset is { } global) desiredPresets.Add(global);
    }

    /// <summary>Puts the list together anew; returns whether it changed.</summary>
    bool ReconcileLiveStyles()
    {
        try
        {
            if (owner.LocalStyles is { } styles) nextStyles.AddRange(styles);
            foreach (var binding in bindings) nextStyles.AddRange(binding.RuntimeStyles);
            var changed = parserAttached ? ReconcileParser(nextStyles) : !liveStyles.SequenceEqual(nextStyles);
            liveStyles.Clear();
            liveStyles.AddRange(nextStyles);
            return changed;
        }
        catch
        {
            // The change of one that could not be used may be what mends it.
            ListenToReleased(nextStyles);
            throw;
        }
        finally
        {
            nextStyles.Clear();
        }
    }

    bool ReconcileParser(IReadOnlyList<Style> current)
    {
        if (reconciling) throw new InvalidOperationException("Style registrations cannot be reconciled reentrantly.");
        reconciling = true;
        try
        {
            return owner.AttributeParser!.ReconcileStyles(current);
        }
        finally
        {
            reconciling = false;
        }
    }

    /// <summary>Gives each desired preset its copies, in order; returns whether anything changed.</summary>
    bool ReconcileBindings()
    {
        var changed = false;
        foreach (var binding in bindings)
            if (binding.IsStale) changed |= Resync(binding);
        for (var i = 0; i < desiredPresets.Count; i++)
        {
            if (i < bindings.Count && bindings[i].Preset == desiredPresets[i]) continue;
            changed = true;
            var later = i < bindings.Count ? bindings.FindIndex(i, binding => binding.Preset == desiredPresets[i]) : -1;
            var moved = later < 0 ? new PresetBinding(desiredPresets[i], this) : bindings[later];
            if (later >= 0) bindings.RemoveAt(later);
            bindings.Insert(i, moved);
        }
        if (bindings.Count > desiredPresets.Count)
        {
            changed = true;
            ReleaseBindingsFrom(desiredPresets.Count);
        }
        if (changed) ReconcileLiveStyles();
        return changed;
    }

    void ReleaseBindingsFrom(int index)
    {
        for (var i = bindings.Count - 1; i >= index; i--)
        {
            Array.ForEach(bindings[i].RuntimeStyles, Disconnect);
            bindings.RemoveAt(i);
        }
    }

    void Disconnect(Style style)
    {
        if (style.ChangeSink == this) style.SetChangeSink(null);
    }

    void OnPresetChanged(StylePreset preset, in StylePresetChange change)
    {
        if (reconciling || suppressStructuralChanges)
            throw new InvalidOperationException("A style preset cannot change reentrantly while its runtime graph is updating.");
        if (!created)
        {
            owner.SetDirty(change.Flags);
            return;
        }

        var (isKnown, resynced) = (false, false);
        suppressStructuralChanges = change.Structural;
        try
        {
            foreach (var binding in bindings)
            {
                if (binding.Preset != preset) continue;
                isKnown = true;
                if (!binding.TryReplay(in change)) resynced |= Resync(binding);
                binding.Version = preset.Version;
            }
        }
        finally
        {
            suppressStructuralChanges = false;
        }
        if (!isKnown) throw new InvalidOperationException("A subscribed style preset has no runtime binding.");
        if (!change.Structural && !resynced) return;
        ReconcileLiveStyles();
        PublishStructuralChange(setDirty: true);
    }

    /// <summary>Brings the copies up to date, keeping those that can follow; returns whether there are others now.</summary>
    bool Resync(PresetBinding binding)
    {
        var wasSuppressing = suppressStructuralChanges;
        (suppressStructuralChanges, structuralChangeSuppressed) = (true, false);
        Style[] previous = binding.RuntimeStyles;
        bool changed;
        try
        {
            changed = binding.Resync();
        }
        finally
        {
            suppressStructuralChanges = wasSuppressing;
        }
        foreach (var style in previous)
            if (!binding.RuntimeStyles.Contains(style)) Disconnect(style);
        foreach (var style in binding.RuntimeStyles)
            if (!previous.Contains(style)) style.SetChangeSink(this);
        return changed || structuralChangeSuppressed;
    }

    /// <summary>All texts that use one preset.</summary>
    sealed class PresetAudience(StylePreset preset) : SourceAudience<StylePreset, StyleRuntimeSet>(preset)
    {
        protected override void Attach()
        {
            // One that was made in code listens to its styles from now on.
            Source.Enable();
            Source.DeltaChanged += OnChanged;
        }

        protected override void Detach() => Source.DeltaChanged -= OnChanged;

        void OnChanged(StylePreset preset, in StylePresetChange change) =>
            Dispatch(static (styles, in news) => styles.OnPresetChanged(news.Preset, in news.Change), (Preset: preset, Change: change));
    }
}
