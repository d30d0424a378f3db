/*
 * Holds one vertex in the byte order that MeshBuilder copies directly, so the fields must keep
 * their order, with Position, Color and Uv0 in the first 32 bytes.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zarnock.Engine.UI;

/// <summary>A vertex with everything that a shader can read.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct UiVertex
{
    public Vector3 Position;
    public Color32 Color;
    public Vector4 Uv0, Uv1, Uv2, Uv3;
    public Vector3 Normal;
    public Vector4 Tangent;

    public UiVertex(Vector3 position, Color32 color, Vector2 uv = default) : this() =>
        (Position, Color, Uv0) = (position, color, new Vector4(uv, 0, 0));
}
