namespace Halvane;

/// <summary>Called while a mesh is made, which may be on any thread.</summary>
public delegate void RevealGlyphHandler(RevealGlyphInfo info);
