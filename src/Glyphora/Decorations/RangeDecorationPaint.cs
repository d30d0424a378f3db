namespace Halvane;

/// <summary>A paint, and the row of the ramp atlas that is held for it if it is a gradient.</summary>
public readonly record struct RangeDecorationPaint(TextPaint Value, int RampRow = -1);
