using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>A box in the world that pointers don't reach through.</summary>
public sealed class BoxCollider : Component
{
    static readonly List<BoxCollider> s_active = [];

    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Stands in a flat world, where nobody asks how deep a thing lies.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Whether such a box of these layers stands on a ray, nearer than so many lengths of its direction.</summary>
    public static bool IsInWay(Ray ray, float distance, int layers, bool flat)
    {
        foreach (var box in s_active)
            if (box.IsFlat == flat && (layers & 1 << box.Node.Layer) != 0 && box.DistanceAlong(ray) < distance) return true;
        return false;
    }

    protected override void OnEnabled() => s_active.Add(this);
    protected override void OnDisabled() => s_active.Remove(this);

    /// <summary>Endless for one that is missed. A box around the origin doesn't count, except in a flat world.</summary>
    float DistanceAlong(Ray ray)
    {
        if (IsFlat) ray = new(ray.Origin with { Z = Node.Position.Z }, ray.Direction with { Z = 0 });
        Matrix4x4.Invert(Node.LocalToWorld, out var toLocal);
        var local = new Ray(Vector3.Transform(ray.Origin, toLocal), Vector3.TransformNormal(ray.Direction, toLocal));
        if (!local.Hits(new(Center - Size / 2, Center + Size / 2), out var hit) || hit.Leaves < 0) return float.PositiveInfinity;
        return hit.Enters >= 0 ? hit.Enters : IsFlat ? 0 : float.PositiveInfinity;
    }
}
