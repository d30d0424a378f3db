namespace Zarnock.Engine.Drawing;

/// <summary>A shader that the graphics driver refuses.</summary>
public sealed class ShaderException(string message) : Exception(message);
