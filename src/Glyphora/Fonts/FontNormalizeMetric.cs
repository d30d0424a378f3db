namespace Halvane;

/// <summary>The letters whose height all fonts of a text are brought to.</summary>
public enum FontNormalizeMetric : byte { None, XHeight, CapHeight }
