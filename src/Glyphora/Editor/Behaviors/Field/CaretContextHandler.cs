/*
 * Base of the handlers that a caret context behavior owns and drives. It remembers the editable it
 * is attached to, so that OnAttach and OnDetach come in pairs: attaching to the same one again
 * does nothing, and another one detaches the first.
 */
namespace Halvane;

/// <summary>Follows the styles at the caret for a <see cref="CaretContextBehavior"/>.</summary>
[StateHierarchy]
public abstract partial class CaretContextHandler
{
    GlyphoraEditable? attachedEditable;

    public CaretContextBehavior? Owner { get; private set; }
    public bool HasOwner => Owner is not null;

    public abstract void OnContextChanged(in CaretContext context);

    internal void Attach(GlyphoraEditable editable)
    {
        ArgumentNullException.ThrowIfNull(editable);
        if (editable == attachedEditable) return;
        Detach();
        OnAttach(attachedEditable = editable);
    }

    /// <summary>
    /// The field is cleared before OnDetach runs, so a nested call finds nothing left to detach.
    /// </summary>
    internal void Detach()
    {
        (var editable, attachedEditable) = (attachedEditable, null);
        if (editable is not null) OnDetach(editable);
    }

    protected internal virtual void SetOwner(CaretContextBehavior? owner)
    {
        // Detaches while Owner is still the old one, so OnDetach can reach it.
        if (owner != Owner) Detach();
        Owner = owner;
    }

    protected virtual void OnAttach(GlyphoraEditable editable) { }
    protected virtual void OnDetach(GlyphoraEditable editable) { }

    protected void NotifyStructureChanged() => Owner?.OnHandlerStructureChanged();
}
