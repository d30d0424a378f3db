namespace Halvane;

/// <summary>What an owner does with a change that a linked object announced.</summary>
public delegate void StateLinkHandler<in TOwner>(TOwner owner, IStateChangeSource source, in StateChange change);
