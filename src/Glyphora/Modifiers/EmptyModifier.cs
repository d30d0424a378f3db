namespace Halvane;

/// <summary>Does nothing: a place to begin with a modifier of one's own.</summary>
public class EmptyModifier : BaseModifier;
