namespace Halvane;

/// <summary>How a line is broken into dashes, and which part of it is drawn.</summary>
public record struct ShapeDashParams(float dash, float gap, float offset, float cap, float trimStart, float trimEnd, float exact, float trimOffset);
