using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Draws the graphic beside it with a material that can shine, and tells that material where each point lies.</summary>
public sealed class GlareMeshEffect : UiComponent, IMeshModifier
{
    static readonly int s_rectSize = Shader.Id("_RectSize");

    static readonly Shader? s_shader = Shader.Find("Project/UI/Glare");

    public Material? MaterialInstance { get; private set; }
    public Vector2 Size { get; private set; } = Vector2.One;

    public void ModifyMesh(MeshBuilder mesh)
    {
        if (mesh.VertexCount == 0) return;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref readonly var vertex in mesh.Vertices)
        {
            var point = new Vector2(vertex.Position.X, vertex.Position.Y);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        Size = Vector2.Max(max - min, Vector2.One);
        foreach (ref var vertex in mesh.Vertices) (vertex.Uv0.Z, vertex.Uv0.W) = (vertex.Position.X - min.X, vertex.Position.Y - min.Y);
        MaterialInstance?.SetVector(s_rectSize, new(Size, 0, 0));
    }

    protected override void OnAwake()
    {
        if (s_shader is null || Node.GetComponent<Graphic>() is not { } graphic) return;
        graphic.Material = MaterialInstance = MaterialPool.Rent(s_shader);
    }

    protected override void OnDestroyed()
    {
        MaterialPool.Return(MaterialInstance);
        MaterialInstance = null;
    }
}
