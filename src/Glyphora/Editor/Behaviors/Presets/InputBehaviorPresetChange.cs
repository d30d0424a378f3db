namespace Halvane;

public delegate void InputBehaviorPresetChangedHandler(InputBehaviorPreset preset, in InputBehaviorPresetChange change);

/// <summary>A change of a behavior, or of the list of behaviors in a preset.</summary>
/// <param name="Kind">A value for a change inside a behavior, else what was done to the list.</param>
/// <param name="Behavior">The behavior concerned; null when it is all of them.</param>
/// <param name="Source">The object with the changed member.</param>
/// <param name="Member">The changed member, if it is a single one.</param>
/// <param name="Structural">Other objects take part now.</param>
/// <param name="Index">The place in the list, or -1.</param>
/// <param name="DestinationIndex">Where a moved behavior ends, or -1.</param>
public readonly record struct InputBehaviorPresetChange(
    StateChangeKind Kind, InputBehavior? Behavior, IStateMemberReplay? Source, StateMember Member, bool Structural, int Index = -1,
    int DestinationIndex = -1);
