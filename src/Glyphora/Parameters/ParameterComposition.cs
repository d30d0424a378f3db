namespace Halvane;

/// <summary>How a share in a parameter combines with the value below it.</summary>
public enum ParameterComposition : byte { Replace, Add, Multiply, Custom }
