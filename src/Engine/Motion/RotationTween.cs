/*
 * Turns a node from the rotation it has in Begin, which Move blends from and MoveBeforeStart
 * restores. Each Move computes the rotation anew from that start, so errors don't add up over
 * frames.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Motion;

/// <summary>Turns a node, in the world or in its parent.</summary>
sealed class RotationTween(Node node, Vector3 angles, float duration, RotateMode mode, bool isLocal) : Tween(node, duration)
{
    Quaternion m_start;
    Vector3 m_startAngles;

    Quaternion Rotation
    {
        get => isLocal ? node.LocalRotation : node.Rotation;
        set
        {
            if (isLocal) node.LocalRotation = value;
            else node.Rotation = value;
        }
    }

    private protected override void Begin()
    {
        m_start = Rotation;
        m_startAngles = EulerAngles.Of(m_start);
        if (IsRelative && mode is RotateMode.Shortest or RotateMode.FullTurns) angles += m_startAngles;
    }

    private protected override void Move(int round, double share, bool withCallbacks)
    {
        var t = Eased(share);
        // Later rounds carry on from the last: halfway through round 2, linear easing gives 2.5,
        // so a 90 degree turn stands at 225.
        if (LoopKind == LoopKind.Continue) t += round;
        Rotation = mode switch
        {
            RotateMode.Shortest => Quaternion.Slerp(m_start, EulerAngles.ToRotation(angles), t),
            RotateMode.FullTurns => EulerAngles.ToRotation(m_startAngles + (angles - m_startAngles) * t),
            RotateMode.AddInWorld => EulerAngles.ToRotation(angles * t) * m_start,
            _ => m_start * EulerAngles.ToRotation(angles * t),
        };
    }

    private protected override void MoveBeforeStart() => Rotation = m_start;
}
