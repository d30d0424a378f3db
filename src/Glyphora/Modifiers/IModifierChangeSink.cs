namespace Halvane;

/// <summary>Whoever holds a modifier and wants to know of its changes.</summary>
public interface IModifierChangeSink
{
    /// <param name="modifier">The modifier that tells of the change.</param>
    /// <param name="flags">What a text must redo.</param>
    /// <param name="source">The object with the changed member: the modifier itself or something inside it.</param>
    /// <param name="member">The changed member; none when the change is not one of a single member.</param>
    /// <param name="structural">The modifier consists of other parts now.</param>
    void MarkModifierChanged(BaseModifier modifier, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural);
}
