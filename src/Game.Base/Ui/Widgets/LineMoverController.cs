using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Sends something along one of several lines, chosen by chance. It shrinks away at the end.</summary>
public sealed class LineMoverController : Component
{
    [Wired] internal Node m_moveTransform = null!;
    internal List<UILine> m_lines = [];
    internal float m_moveSpeed = 1500;
    /// <summary>The share of the way after which it begins to shrink.</summary>
    internal float m_scaleDelayPercent = 0.85f;

    UILine? m_currentLine;

    public float Progress { get; private set; }

    /// <summary>False while there is no line to go along.</summary>
    public bool Initialized => m_currentLine is not null;

    /// <summary>Chooses a line and waits at its start.</summary>
    public void Initialize()
    {
        m_currentLine = m_lines.Count > 0 ? m_lines.Random() : null;
        if (!Initialized) return;
        m_moveTransform.LocalScale = Vector3.One;
        m_moveTransform.ActiveSelf = true;
        SetPosition(0);
    }

    public void SetPosition(float progress)
    {
        if (m_currentLine is not { } line) return;
        Progress = progress;
        var (point, direction) = line.PointAt(progress);
        m_moveTransform.Position = line.Node.TransformPoint(new(point, 0));
        // Its upper side goes ahead.
        m_moveTransform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(direction.Y, direction.X) - MathF.PI / 2);
    }

    public Sequence PlayLineAnimation()
    {
        Tweens.Kill(this);
        var duration = (m_currentLine?.Length ?? 0) / m_moveSpeed;
        var shrinking = duration * m_scaleDelayPercent;
        return new Sequence(this)
            .Append(Tween.FromTo(0f, 1f, duration, SetPosition).SetEase(TweenEase.Linear))
            .Join(m_moveTransform.ScaleTo(0, duration - shrinking).SetEase(TweenEase.Linear).SetDelay(shrinking))
            .Append(() => m_moveTransform.ActiveSelf = false);
    }

    public void DeInitialize()
    {
        Tweens.Kill(this);
        m_moveTransform.ActiveSelf = false;
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
