namespace Halvane;

/// <summary>How much of a surface is drawn, as shaders read it from a vertex.</summary>
public enum CoverageMode { Fill, Stroke, Shadow, InnerShadow, Bevel, Noise, VertexCoverage }
