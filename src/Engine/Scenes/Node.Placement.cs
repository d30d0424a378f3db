using System.Numerics;

namespace Zarnock.Engine.Scenes;

public sealed partial class Node
{
    Vector3 m_localPosition;
    Quaternion m_localRotation = Quaternion.Identity;
    Vector3 m_localScale = Vector3.One;
    Matrix4x4 m_localToWorld;
    bool m_isPlacementDirty = true;

    /// <summary>Relative to the parent's pivot. On a canvas the rectangle decides x and y.</summary>
    public Vector3 LocalPosition
    {
        get => Rect is null ? m_localPosition : new Vector3(Rect.LocalPosition, m_localPosition.Z);
        set
        {
            // What stays as it is need not be drawn anew.
            if (LocalPosition == value) return;
            if (Rect is not null) Rect.LocalPosition = new Vector2(value.X, value.Y);
            m_localPosition = value;
            MarkPlacementChanged();
        }
    }

    public Quaternion LocalRotation
    {
        get => m_localRotation;
        set
        {
            if (m_localRotation == value) return;
            m_localRotation = value;
            MarkPlacementChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => m_localScale;
        set
        {
            if (m_localScale == value) return;
            m_localScale = value;
            MarkPlacementChanged();
        }
    }

    /// <summary>From this node's own space (origin at its pivot) to the world.</summary>
    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (m_isPlacementDirty)
            {
                m_localToWorld = LocalToParent;
                if (Parent is not null) m_localToWorld *= Parent.LocalToWorld;
                m_isPlacementDirty = false;
            }
            return ref m_localToWorld;
        }
    }

    Matrix4x4 LocalToParent =>
        Matrix4x4.CreateScale(m_localScale) * Matrix4x4.CreateFromQuaternion(m_localRotation) * Matrix4x4.CreateTranslation(LocalPosition);

    /// <summary>From this node's own space to that of another. Both may stand in something that has no size yet, as what grows into view.</summary>
    /// <returns>False when there is no way, because the other node has no size itself.</returns>
    public bool TryGetMatrixTo(Node other, out Matrix4x4 matrix)
    {
        var up = LocalToWorld;
        var exists = Matrix4x4.Invert(other.LocalToWorld, out matrix);
        if (!exists)
        {
            // Then only what lies between them can tell.
            (up, var down) = (Matrix4x4.Identity, Matrix4x4.Identity);
            var shared = this;
            for (; shared is not null && !shared.Holds(other); shared = shared.Parent) up *= shared.LocalToParent;
            for (var node = other; node != shared; node = node.Parent!) down *= node.LocalToParent;
            exists = Matrix4x4.Invert(down, out matrix);
        }
        matrix = up * matrix;
        return exists;
    }

    bool Holds(Node? node)
    {
        while (node is not null && node != this) node = node.Parent;
        return node is not null;
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? m_localRotation : Parent.Rotation * Mirror(m_localRotation, Parent.Handedness);
        set => LocalRotation = Parent is null ? value : Mirror(Quaternion.Inverse(Parent.Rotation) * value, Parent.Handedness);
    }

    /// <summary>The scale seen in the world along this node's own axes, as far as three numbers can tell it.</summary>
    public Vector3 LossyScale
    {
        get
        {
            if (Parent is null) return m_localScale;
            ref readonly var m = ref LocalToWorld;
            var rotation = Rotation;
            return new(
                Vector3.Dot(new(m.M11, m.M12, m.M13), Vector3.Transform(Vector3.UnitX, rotation)),
                Vector3.Dot(new(m.M21, m.M22, m.M23), Vector3.Transform(Vector3.UnitY, rotation)),
                Vector3.Dot(new(m.M31, m.M32, m.M33), Vector3.Transform(Vector3.UnitZ, rotation)));
        }
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 world) =>
        Matrix4x4.Invert(LocalToWorld, out var inverse) ? Vector3.Transform(world, inverse) : default;

    /// <summary>Grows whenever this node moves in the world, by its own or a parent's change.</summary>
    public int PlacementVersion { get; private set; }

    internal void MarkPlacementChanged()
    {
        PlacementVersion++;
        // Children of a dirty node were marked with it, and stay so until somebody asks them.
        if (m_isPlacementDirty) return;
        m_isPlacementDirty = true;
        Rect?.OnMoved();
        foreach (var child in m_children) child.MarkPlacementChanged();
    }

    /// <summary>Which axes this node and its parents turn round, as 1 or -1.</summary>
    Vector3 Handedness
    {
        get
        {
            var own = new Vector3(Sign(m_localScale.X), Sign(m_localScale.Y), Sign(m_localScale.Z));
            return Parent is null ? own : own * Parent.Handedness;

            static float Sign(float value) => value < 0 ? -1 : 1;
        }
    }

    /// <summary>A rotation as it looks through a mirror: behind a mirrored parent, left turns are right turns.</summary>
    static Quaternion Mirror(Quaternion q, Vector3 s) => new(q.X * s.Y * s.Z, q.Y * s.X * s.Z, q.Z * s.X * s.Y, q.W);

    void PlaceInWorld(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Rotation = rotation;
        LocalScale = Vector3.One;
        var above = LossyScale;
        LocalScale = new Vector3(Divide(scale.X, above.X), Divide(scale.Y, above.Y), Divide(scale.Z, above.Z));
        Position = position;

        static float Divide(float value, float by) => by == 0 ? 0 : value / by;
    }
}
