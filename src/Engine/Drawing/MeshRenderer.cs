using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Drawing;

/// <summary>Shows a mesh in the world: each run of its triangles with the material of the same number.</summary>
public sealed class MeshRenderer : Component, IDrawable
{
    public Mesh? Mesh { get; set; }
    public List<Material> Materials { get; } = [];

    public int SortingLayer { get; set; }
    public int SortingOrder { get; set; }

    /// <summary>Values for this renderer alone; they win over its materials'.</summary>
    public PropertyBlock Properties { get; } = new();

    public Vector3 Center => Node.TransformPoint(Mesh?.Bounds.Center ?? default);

    /// <summary>The box around the mesh as it stands in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            if (Mesh is null) return new Bounds(Node.Position, Node.Position);
            var (min, max) = (Mesh.Bounds.Min, Mesh.Bounds.Max);
            var corner = Node.TransformPoint(min);
            var bounds = new Bounds(corner, corner);
            for (var i = 1; i < 8; i++)
                bounds = bounds.Including(Node.TransformPoint(new Vector3((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z)));
            return bounds;
        }
    }

    public void Draw(CommandList commands)
    {
        if (!Exists(Mesh)) return;
        // More materials than runs draw the last run again.
        for (var i = 0; i < Materials.Count; i++)
            if (Exists(Materials[i])) commands.Draw(Mesh, Node.LocalToWorld, Materials[i], Math.Min(i, Mesh.SubMeshCount - 1), properties: Properties);
    }

    protected override void OnEnabled() => FrameRenderer.Add(this);

    protected override void OnDisabled() => FrameRenderer.Remove(this);
}
