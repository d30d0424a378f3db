/*
 * Runs a list of modifiers as one: preparing, applying, disabling and destroying all pass through
 * to the parts. Beside the list stand two records: boundChildren hands parts the owner and sink,
 * and initializedChildren remembers what must be torn down here. An edit of the list goes through
 * ApplyModifiersChange, which brings both into line before it reports the new structure. A part is
 * destroyed here only while its AttachmentParent still names this composite.
 */
namespace Halvane;

/// <summary>Several modifiers as one. Each gets its own group of the parameters, divided by semicolons.</summary>
public sealed partial class CompositeModifier : BaseModifier
{
    [StateList(nameof(ApplyModifiersChange), Validator = nameof(ValidateModifiers), Owned = true)] TypedList<BaseModifier?> modifiers = [];

    /// <summary>Those that were prepared here and not destroyed yet.</summary>
    readonly List<BaseModifier> initializedChildren = [];

    /// <summary>Those that have this modifier's text and sink.</summary>
    readonly ReferenceBinding<BaseModifier> boundChildren;

    public CompositeModifier() => boundChildren = new(ConnectChild, DisconnectChild);

    /// <summary>As for a heading: <c>Style.Tag(new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(150) }, new BoldModifier()), "h1")</c>.</summary>
    public CompositeModifier(params ReadOnlySpan<BaseModifier?> parts) : this()
    {
        foreach (var part in parts) Modifiers.Add(part);
    }

    public override IReadOnlyList<BaseModifier?> Children => modifiers;
    public override bool SubdividesParameters => true;

    /// <summary>
    /// A part that divides its own parameters, such as a nested composite, asks for its group
    /// unwrapped so that it can divide it again.
    /// </summary>
    internal override ModifierParameters ParametersOfChild(int index, in ModifierParameters parameters) =>
        parameters.Child(index, unwrapGroup: modifiers[index]?.SubdividesParameters == true);

    public override string Signature => $"({string.Join('+', modifiers.Select(static child => child?.Signature ?? "null"))})";

    public override bool SignatureMatches(BaseModifier? other)
    {
        if (other is not CompositeModifier composite || composite.modifiers.Count != modifiers.Count) return false;
        // Order counts. An empty place matches only an empty place: for null on the left the call
        // yields null, and the right side of ?? decides.
        for (var i = 0; i < modifiers.Count; i++)
            if (!(modifiers[i]?.SignatureMatches(composite.modifiers[i]) ?? composite.modifiers[i] is null)) return false;
        return true;
    }

    /// <summary>The first modifier of a type in a graph, however deep.</summary>
    public static BaseModifier? FindLeaf(BaseModifier? root, Type? type)
    {
        // Depth first, and the root itself counts: a root that is already of the type is returned
        // before its parts are looked at.
        if (root is null || type is null || type.IsInstanceOfType(root)) return type is null ? null : root;
        for (var i = 0; i < root.Children?.Count; i++)
            if (FindLeaf(root.Children[i], type) is { } found) return found;
        return null;
    }

    /// <summary>"Bold + Italic".</summary>
    public override string ToString()
    {
        const string ending = "Modifier";
        var names = modifiers.OfType<BaseModifier>().Select(static child => child.GetType().Name)
            .Select(static name => name.EndsWith(ending, StringComparison.Ordinal) ? name[..^ending.Length] : name);
        var text = string.Join(" + ", names);
        return text.Length > 0 ? text : nameof(CompositeModifier);
    }

    internal override void SetOwner(GlyphoraBase? owner, IModifierChangeSink? sink)
    {
        // Must come first: it settles ChangeSink, which falls back to the owner's parser, and the
        // parts below get that result rather than the parameter.
        base.SetOwner(owner, sink);
        foreach (var child in modifiers)
            if (child?.AttachmentParent == this) child.SetOwner(owner, ChangeSink);
        if (owner is not null) boundChildren.Reconcile(modifiers);
    }

    internal override void SetChangeSink(IModifierChangeSink? sink)
    {
        // Checked before anything is unbound, so a bad graph throws while the old links still
        // stand.
        if (sink is not null) ModifierGraphValidator.ThrowIfInvalidTopology(this);
        // Unbound under the old sink, because DisconnectChild recognises its parts by comparing
        // their sink with ChangeSink. Binding again afterwards hands out the new one.
        boundChildren.Clear();
        SetChangeSinkAfterValidation(sink);
        boundChildren.Reconcile(modifiers);
    }

    protected internal override void PrepareForParallel()
    {
        foreach (var child in modifiers) child?.PrepareForParallel();
    }

    protected override void OnEnable()
    {
        foreach (var child in modifiers)
            if (child is not null) PrepareChild(child);
    }

    protected override void OnDisable()
    {
        // The record stays filled, since OnDestroy still needs it after the parts are disabled.
        foreach (var child in initializedChildren) child.Disable();
    }

    protected override void OnDestroy()
    {
        foreach (var child in initializedChildren)
            if (child.AttachmentParent == this) child.Destroy();
        initializedChildren.Clear();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var count = modifiers.Count;
        // An empty place still uses up its index: in Bold, null, Size the last part gets group 2.
        // BeginApply has already started this cycle for the parts, so their BeforeApply isn't run
        // again here.
        for (var i = 0; i < count; i++)
            modifiers[i]?.Apply(context.WithParameters(ParametersOfChild(i, context.Parameters)), CurrentApplyCycle);
    }

    void ValidateModifiers(in StateListMutation<BaseModifier?> mutation)
    {
        foreach (var child in mutation)
            if (child == this) throw new InvalidOperationException($"A {nameof(CompositeModifier)} cannot contain itself.");
        ModifierGraphValidator.ThrowIfInvalidTopology(mutation, ownedOnly: false);
    }

    void ApplyModifiersChange()
    {
        // Backwards, because RemoveAt shifts what comes after.
        for (var i = initializedChildren.Count - 1; i >= 0; i--)
        {
            var child = initializedChildren[i];
            if (modifiers.Contains(child)) continue;
            if (child.AttachmentParent == this)
            {
                // Destroyed before the owner is taken away, so that the part's OnDisable and
                // OnDestroy can still reach its text.
                child.Destroy();
                child.SetOwner(null, null);
                child.AttachmentParent = null;
            }
            initializedChildren.RemoveAt(i);
        }
        // Only newcomers are prepared; parts already listed keep what they have made. Before the
        // composite itself is prepared, newcomers wait for OnEnable.
        if (IsInitialized && Owner is not null)
            foreach (var child in modifiers)
                if (child is not null && !initializedChildren.Contains(child)) PrepareChild(child);

        boundChildren.Reconcile(modifiers);
        MarkStructureChanged();
    }

    void PrepareChild(BaseModifier child)
    {
        // Listed first: one that fails must be let go of, too.
        if (!initializedChildren.Contains(child)) initializedChildren.Add(child);
        // Set before the owner, as SetOwner and Prepare validate the topology only for modifiers
        // without a parent.
        child.AttachmentParent = this;
        child.SetOwner(Owner, ChangeSink);
        // Prepare returns at once for a modifier that is already initialized; disabling it first
        // makes OnEnable run for the present owner.
        child.Disable();
        child.Prepare();
    }

    void ConnectChild(BaseModifier child)
    {
        child.AttachmentParent = this;
        try
        {
            // With an owner the part gets both owner and sink; without one, the sink alone, so
            // that changes are still reported.
            if (Owner is not null) child.SetOwner(Owner, ChangeSink);
            else if (ChangeSink is not null) child.SetChangeSink(ChangeSink);
        }
        catch
        {
            child.SetOwner(null, null);
            child.AttachmentParent = null;
            throw;
        }
    }

    void DisconnectChild(BaseModifier child)
    {
        // Another parent may have taken the part over, and its links are not ours to cut.
        if (child.AttachmentParent != this) return;
        child.AttachmentParent = null;
        // A part that has left the list and isn't prepared loses owner and sink. Any other loses
        // only the sink, and only if it is still this one's.
        if (child is { Owner: not null, IsInitialized: false } && !modifiers.Contains(child)) child.SetOwner(null, null);
        else if (ChangeSink is not null && child.ChangeSink == ChangeSink) child.SetChangeSink(null);
    }
}
