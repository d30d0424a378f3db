using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>A draw as the recording device saw it.</summary>
public sealed record DrawCall(RenderTarget? Target, Mesh Mesh, SubMesh SubMesh, Matrix4x4 ObjectToWorld, Material Material, int Pass, PropertyBlock Properties);
