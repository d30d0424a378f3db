namespace Halvane;

[TypeGroup("Composition", 1), TypeDescription("Stacks several appearance effects in order.")]
public sealed partial class CompositeRevealHandler : RevealHandler
{
    /// <summary>One that is shorter than the whole settles early; a longer one is hurried.</summary>
    [StateList(nameof(ApplyHandlersChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false), TypeSelector]
    TypedList<RevealHandler> handlers = [];

    ReferenceBinding<RevealHandler>? binding;

    public static CompositeRevealHandler Of(float duration, params ReadOnlySpan<RevealHandler> parts)
    {
        var composite = new CompositeRevealHandler { Duration = duration };
        foreach (var part in parts) composite.Handlers.Add(part);
        return composite;
    }

    public override void Apply(in RevealGlyphInfo info)
    {
        for (var i = 0; i < handlers.Count; i++)
        {
            var (child, time) = (handlers[i], Duration * info.Progress);
            child.Apply(child.Duration >= Duration ? info : info.WithProgress(time >= child.Duration ? 1 : Math.Max(0, time / child.Duration)));
        }
    }

    /// <summary>From now on a change of a part, however deep, is a change of the whole.</summary>
    internal void EnsureChildBinding() => (binding ??= new(Connect, Disconnect)).Reconcile(handlers);

    internal void ReleaseChildBinding() => binding?.Clear();

    void Connect(RevealHandler child)
    {
        child.Changed += OnChildChanged;
        (child as CompositeRevealHandler)?.EnsureChildBinding();
    }

    void Disconnect(RevealHandler child)
    {
        child.Changed -= OnChildChanged;
        (child as CompositeRevealHandler)?.ReleaseChildBinding();
    }

    void OnChildChanged(IStateChangeSource source, in StateChange change) => PublishStateChange(Members.Handlers);

    void ApplyHandlersChange()
    {
        EnsureChildBinding();
        PublishStateChange(Members.Handlers);
    }
}
