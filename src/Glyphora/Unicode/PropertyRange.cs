namespace Halvane;

/// <summary>Code points that share one value of a property.</summary>
public readonly record struct PropertyRange(int First, int Last, byte Value) : ICodePointRange;
