namespace Zarnock.Engine.Drawing;

/// <summary>One attribute as it lies in a vertex: floats, or bytes that are read as 0 to 1.</summary>
public readonly record struct VertexElement(VertexAttribute Attribute, int Components, bool IsBytes = false, int Stream = 0)
{
    public int Size => Components * (IsBytes ? 1 : sizeof(float));
}
