/*
 * Keeps the rule that an entity serves one selectable at a time: it must be detached before
 * another can attach it, while attaching the same one again does nothing.
 */
namespace Halvane;

public abstract class SelectableEntity : ISelectableEntity
{
    [field: NonSerialized]
    public GlyphoraSelectable? Owner { get; private set; }

    public void Attach(GlyphoraSelectable value)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (Owner == value) return;
        if (Owner is not null) throw new InvalidOperationException($"{GetType().Name} is already attached to {Owner.Name}.");
        ValidateAttachment(value);
        // Set before OnAttach, which may need RequireOwner; taken back if that throws, so
        // attaching can be tried again.
        Owner = value;
        try
        {
            OnAttach();
        }
        catch
        {
            Owner = null;
            throw;
        }
    }

    public void Detach()
    {
        if (Owner is null) return;
        // Runs while Owner is still set, for cleanup that needs it.
        OnDetach();
        Owner = null;
    }

    protected GlyphoraSelectable RequireOwner() => Owner ?? throw new InvalidOperationException($"{GetType().Name} is not attached to a selectable.");

    /// <summary>Throws to refuse.</summary>
    protected virtual void ValidateAttachment(GlyphoraSelectable value) { }
    protected virtual void OnAttach() { }
    protected virtual void OnDetach() { }
}
