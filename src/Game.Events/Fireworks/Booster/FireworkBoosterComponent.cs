using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>One rocket. It flies in an arc to a cell, bursts there, and opens it as a hint would.</summary>
public sealed class FireworkBoosterComponent : UiComponent
{
    /// <summary>A shorter way tells no direction.</summary>
    const float MinRotationDirectionSqrMagnitude = 0.0001f;

    [Wired] internal Node m_rocket = null!;
    [Wired] internal ParticleSystem m_trail = null!, m_burst = null!;
    [Wired] internal TweenBounceComponent m_launch = null!;
    internal float m_flyDuration = 0.6f, m_parabolaHeight = 140;

    /// <summary>Also ends when the rocket, or the board, is gone before.</summary>
    public async Task MoveToTarget(CellController cell, BaseFieldController field, bool selectNextCell)
    {
        var start = Node.Position;
        m_trail.Play();
        _ = m_launch.PlayInWithReset();

        // The board may scroll to another rocket's cell meanwhile.
        await Tween.FromTo(0f, 1f, m_flyDuration, share =>
        {
            if (Exists(cell)) FlyTo(CurveUtils.GetPointOnParabola(start, cell.Node.Middle(), m_parabolaHeight, share));
        }).SetEase(TweenEase.InOutSine).SetTarget(this);
        if (IsDestroyed || !Exists(field)) return;

        (m_trail.EmissionEnabled, m_rocket.ActiveSelf) = (false, false);
        if (cell.IsCellVisibleOnField()) m_burst.Play();
        if (cell.IsCompleted()) return;

        field.SelectCell(cell, withFireEvent: true, focusOnCell: true);
        field.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, LetterSource.Firework, selectNextCell);
    }

    void FlyTo(Vector3 position)
    {
        var way = (position - Node.Position).AsVector2();
        Node.Position = position;
        if (way.LengthSquared() >= MinRotationDirectionSqrMagnitude)
            m_rocket.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(-way.X, way.Y));
    }
}
