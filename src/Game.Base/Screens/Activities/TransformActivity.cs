using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Moves, turns and scales a node, and at last hangs it elsewhere without moving it.</summary>
public sealed class TransformActivity : TargetActivity<Node>
{
    internal Looks<(Vector3 Position, bool IsLocal)>? m_positions;

    /// <summary>In degrees, in the world.</summary>
    internal Looks<Vector3>? m_rotations;
    internal Looks<Vector3>? m_scales;
    internal Looks<Node>? m_parents;

    protected override void Apply(bool isActive)
    {
        if (m_positions?[isActive] is var (position, isLocal))
        {
            if (isLocal) m_targetSource.LocalPosition = position;
            else m_targetSource.Position = position;
        }
        if (m_rotations is not null) m_targetSource.Rotation = EulerAngles.ToRotation(m_rotations[isActive]);
        if (m_scales is not null) m_targetSource.LocalScale = m_scales[isActive];
        if (m_parents is not null) m_targetSource.SetParent(m_parents[isActive], keepWorldPlacement: true);
    }
}
