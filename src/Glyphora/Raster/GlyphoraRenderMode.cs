namespace Halvane;

/// <summary>How a text's outlines are kept: one distance, or three that keep corners sharp when the text is large.</summary>
public enum GlyphoraRenderMode : byte { SDF, MSDF }
