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
            m_localRotation = value;
            MarkPlacementChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => m_localScale;
        set
        {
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
                m_localToWorld = Matrix4x4.CreateScale(m_localScale) * Matrix4x4.CreateFromQuaternion(m_localRotation)
                    * Matrix4x4.CreateTranslation(LocalPosition);
                if (Parent is not null) m_localToWorld *= Parent.LocalToWorld;
                m_isPlacementDirty = false;
            }
            return ref m_localToWorld;
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? m_localRotation : Parent.Rotation * m_localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The scale seen in the world, as far as three numbers can tell it under rotated, unevenly scaled parents.</summary>
    public Vector3 LossyScale => Parent is null ? m_localScale : Parent.LossyScale * m_localScale;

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

    void PlaceInWorld(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var above = Parent?.LossyScale ?? Vector3.One;
        m_localScale = new Vector3(Divide(scale.X, above.X), Divide(scale.Y, above.Y), Divide(scale.Z, above.Z));
        Rotation = rotation;
        Position = position;

        static float Divide(float value, float by) => by == 0 ? 0 : value / by;
    }
}
