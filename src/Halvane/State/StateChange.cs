namespace Halvane;

/// <summary>One change of one state member. Positions are -1 where the kind has none.</summary>
public readonly record struct StateChange(StateMember Member, StateChangeKind Kind, int Index, int DestinationIndex);
