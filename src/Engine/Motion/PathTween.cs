using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Motion;

/// <summary>Moves a node through points, from where it is when the tween starts.</summary>
sealed class PathTween(Node node, Vector3[] points, PathType type, bool facesAlong, float duration) : Tween(node, duration)
{
    /// <summary>How far ahead, as a share of the way, the node looks to see where it is going.</summary>
    const float LookAhead = 0.001f;

    MotionPath m_path = null!;
    Vector3 m_start;
    Quaternion m_startRotation;

    private protected override void Begin()
    {
        m_start = node.Position;
        m_startRotation = node.Rotation;
        if (IsRelative) points = Array.ConvertAll(points, point => m_start + point);
        var beginsHere = type == PathType.Cubic ? points.Length % 3 == 1 : points.Length > 0 && Vector3.Distance(points[0], m_start) < 0.001f;
        m_path = new MotionPath(type, beginsHere ? points : [m_start, .. points]);
    }

    private protected override void Move(int round, double share, bool withCallbacks)
    {
        var t = Eased(share);
        node.Position = m_path.PointAt(t);
        if (!facesAlong) return;
        var from = Math.Min(t, 1 - LookAhead);
        var ahead = m_path.PointAt(from + LookAhead) - m_path.PointAt(from);
        if (ahead.X != 0 || ahead.Y != 0) node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(ahead.Y, ahead.X));
    }

    private protected override void MoveBeforeStart()
    {
        node.Position = m_start;
        if (facesAlong) node.Rotation = m_startRotation;
    }
}
