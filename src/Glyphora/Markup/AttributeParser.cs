namespace Halvane;

/// <summary>
/// Reads the markup of one text component: it knows the component's styles, finds their ranges, takes the markup out of the text and
/// has the modifiers applied. For the component's thread.
/// </summary>
public sealed partial class AttributeParser : IModifierChangeSink
{
    /// <summary>A style and what it consisted of when it was registered.</summary>
    readonly record struct Registration(Style OwnerStyle, RangeSource Source, BaseModifier? Modifier, bool IsWholeText)
    {
        public ParseRule? Rule => Source as ParseRule;
        public bool IsExternal => Rule is null && !IsWholeText;
        public bool Matches(Style style) => Source == style.EffectiveSource && Modifier == style.Modifier && IsWholeText == style.Source is null;
    }

    readonly GlyphoraBase owner;
    readonly List<Registration> registrations = [];

    /// <summary>So many at the start of the list follow the component's styles; later ones were registered by themselves.</summary>
    int managedStyleCount;

    public AttributeParser(GlyphoraBase owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        this.owner = owner;
    }

    /// <summary>Adds a style outside the component's own list.</summary>
    public void Register(Style? style)
    {
        if (style is null) return;
        if (FindRegistration(style) is >= 0 and var index)
        {
            if (registrations[index].Matches(style)) return;
            throw new InvalidOperationException("A registered style cannot change its source or modifier before it is released.");
        }
        registrations.Add(Attach(style));
        rulesDirty = true;
    }

    /// <summary>Follows the component's styles, those that are enabled and valid, in their order; returns whether anything changed.</summary>
    public bool ReconcileStyles(IReadOnlyList<Style> current)
    {
        ArgumentNullException.ThrowIfNull(current);
        var changed = false;
        try
        {
            for (var i = managedStyleCount - 1; i >= 0; i--)
            {
                var registration = registrations[i];
                if (IsLive(registration.OwnerStyle) && Holds(registration.OwnerStyle, i) && registration.Matches(registration.OwnerStyle)) continue;
                changed = true;
                // A modifier may have moved to another style.
                DetachAt(i, releaseModifier: !current.Any(style => IsLive(style) && style.Modifier == registration.Modifier));
            }

            var target = 0;
            foreach (var style in current)
            {
                if (!IsLive(style)) continue;
                var index = target < registrations.Count && registrations[target].OwnerStyle == style ? target : FindRegistration(style);
                if (index >= 0 && !registrations[index].Matches(style))
                {
                    changed = true;
                    DetachAt(index, releaseModifier: true);
                    index = -1;
                }
                if (index != target || index >= managedStyleCount)
                {
                    var registration = index < 0 ? Attach(style) : registrations[index];
                    changed = true;
                    if (index >= 0) registrations.RemoveAt(index);
                    if (index < 0 || index >= managedStyleCount) managedStyleCount++;
                    registrations.Insert(target, registration);
                }
                target++;
            }
            for (; managedStyleCount > target; changed = true) DetachAt(managedStyleCount - 1, releaseModifier: true);
        }
        finally
        {
            rulesDirty |= changed;
        }
        return changed;

        // Where none is switched off, a style stands at its own place.
        bool Holds(Style style, int place) => place < current.Count && current[place] == style || current.Contains(style);
    }

    static bool IsLive(Style? style) => style is { Enabled: true, IsValid: true };

    int FindRegistration(Style style) => registrations.FindIndex(registration => registration.OwnerStyle == style);

    Registration Attach(Style style)
    {
        var (source, modifier) = (style.EffectiveSource, style.Modifier);
        try
        {
            modifier?.SetOwner(owner, style);
            source.Bind(this, source is ParseRule ? OnRuleChanged : OnSourceChanged, GetTextSnapshotForSource, textSnapshot);
        }
        catch
        {
            try { source.Unbind(this); }
            finally { modifier?.SetOwner(null, null); }
            throw;
        }
        return new(style, source, modifier, IsWholeText: style.Source is null);
    }

    void DetachAt(int index, bool releaseModifier)
    {
        var (_, source, modifier, _) = registrations[index];
        registrations.RemoveAt(index);
        if (index < managedStyleCount) managedStyleCount--;
        rulesDirty = true;
        if (modifier is not null)
        {
            pendingReapply.RemoveAll(queued => ContainsModifier(modifier, queued));
            spans.RemoveAll(span => ContainsModifier(modifier, span.modifier));
        }
        try
        {
            source.Unbind(this);
        }
        finally
        {
            if (releaseModifier && modifier is not null) ReleaseModifier(modifier);
            // One that stays may find no range in the next text.
            else modifier?.Disable();
        }
    }

    static void ReleaseModifier(BaseModifier modifier)
    {
        try { modifier.Destroy(); }
        finally { modifier.SetOwner(null, null); }
    }

    /// <summary>The component lets go of the parser after this.</summary>
    public void Release()
    {
        while (registrations.Count > 0) DetachAt(registrations.Count - 1, releaseModifier: true);
        pendingReapply.Clear();
        appliedModifiers.Clear();
        restartRequests.Clear();
        identities.Clear();
        identities.ForgetPlaces();
        clean.Return();
        wholeClean.Return();
        revisionText.Return();
        rules.Return();
        derivedRules.Return();
    }

    public void DeinitializeModifiers()
    {
        DisableAppliedModifiers();
        foreach (var registration in registrations) registration.Modifier?.Destroy();
    }

    /// <summary>The target is the root or stands somewhere below it.</summary>
    public static bool ContainsModifier(BaseModifier? root, BaseModifier? target)
    {
        if (root is null || target is null) return false;
        if (root == target) return true;
        if (root.Children is not { } children) return false;
        for (var i = 0; i < children.Count; i++)
            if (ContainsModifier(children[i], target)) return true;
        return false;
    }

    /// <summary>The place of the first style that holds a modifier; -1 without one.</summary>
    public int GetModifierRegistrationOrder(BaseModifier? target) =>
        registrations.FindIndex(registration => ContainsModifier(registration.Modifier, target));

    /// <summary>The place of a modifier among all that the styles consist of.</summary>
    internal int RankOf(BaseModifier modifier) => RankOf(modifier, static (candidate, wanted) => candidate == wanted);

    /// <summary>The place of the first modifier of the same kind: what they share has it, whichever of them the text needs first.</summary>
    internal int RankOfKind(BaseModifier modifier) => RankOf(modifier, static (candidate, wanted) => candidate.GetType() == wanted.GetType());

    int RankOf(BaseModifier modifier, Func<BaseModifier, BaseModifier, bool> isWanted)
    {
        var rank = 0;
        foreach (var registration in registrations)
            if (TryFind(registration.Modifier, modifier, isWanted, ref rank)) break;
        return rank;
    }

    static bool TryFind(BaseModifier? root, BaseModifier modifier, Func<BaseModifier, BaseModifier, bool> isWanted, ref int rank)
    {
        if (root is null) return false;
        if (isWanted(root, modifier)) return true;
        rank++;
        if (root.Children is not { } children) return false;
        for (var i = 0; i < children.Count; i++)
            if (TryFind(children[i], modifier, isWanted, ref rank)) return true;
        return false;
    }

    void OnRuleChanged()
    {
        rulesDirty = ruleChanged = true;
        OnSourceChanged();
    }

    void OnSourceChanged() => owner.SetDirty(GlyphoraDirty.Text);

    TextSnapshot GetTextSnapshotForSource() => TextSnapshot;
}
