/*
 * Says how a mesh's vertices join into primitives; Triangles is the default.
 */
namespace Zarnock.Engine.Drawing;

public enum MeshTopology
{
    Triangles,
    Lines,
    LineStrip,
    Points,
}
