namespace Zarnock.Engine.Drawing;

/// <summary>What a shader can read of a vertex. The value is the attribute's location in every shader.</summary>
public enum VertexAttribute
{
    Position,
    Normal,
    Tangent,
    Color,
    Uv0,
    Uv1,
    Uv2,
    Uv3,
}
