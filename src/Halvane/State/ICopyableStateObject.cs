/*
 * Supplies both halves of copying as default interface members that check their arguments and hand
 * the work to the object's StateTable.
 */
namespace Halvane;

/// <summary>A state object that can be copied: every one but scene components and assets.</summary>
public interface ICopyableStateObject : IStateObject, IStateCopyable
{
    object IStateCopyable.CreateStateCopy(StateCopyContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        return StateTable.CreateCopy(this, context);
    }

    void IStateCopyable.CopyStateFrom(object source, StateCopyContext context)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(context);
        // Compares exact runtime types, so even a derived instance is refused before any member is
        // written.
        if (source.GetType() != GetType())
            throw new ArgumentException("A state replay requires a source of the same runtime type.", nameof(source));
        StateTable.Replay(source, this, context);
    }
}
