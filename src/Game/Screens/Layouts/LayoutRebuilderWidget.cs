using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Layouts;

/// <summary>Lays out parts of a screen at once, in their order, and tells those who depend on their sizes.</summary>
public sealed class LayoutRebuilderWidget : UiComponent
{
    internal UiRect[] m_rebuildTransforms = [];
    /// <summary>What others are to follow; the widget's own rectangle when none is set.</summary>
    internal UiRect? m_targetTransform;

    public ReactiveCommand LayoutChangeCommand { get; } = new();

    public UiRect GetTargetTransform() => m_targetTransform ??= Rect;

    public void Rebuild()
    {
        foreach (var rect in m_rebuildTransforms) Layout.Rebuild(rect);
        LayoutChangeCommand.Execute(Unit.Default);
    }
}

/// <summary>Gives a rectangle the size of another, within limits, whenever that one was laid out.</summary>
public sealed class LayoutSizeChangerWidget : Component
{
    [Wired] internal LayoutRebuilderWidget m_rebuilderWidget = null!;
    [Wired] internal UiRect m_targetTransform = null!;
    internal Vector2 m_minSize, m_maxSize, m_offset;

    IDisposable? m_subscription;

    protected override void OnAwake() => m_subscription = m_rebuilderWidget.LayoutChangeCommand.Subscribe(_ =>
        m_targetTransform.SizeDelta = (m_rebuilderWidget.GetTargetTransform().SizeDelta + m_offset).GetClampedVector2(m_minSize, m_maxSize));

    protected override void OnDestroyed() => m_subscription?.Dispose();
}

/// <summary>Makes parts of a screen smaller where their container is lower than it was drawn. They never grow.</summary>
public sealed class UIElementScaler : Component
{
    [Wired] internal UiRect m_targetTransform = null!;
    /// <summary>The height for which the parts were drawn.</summary>
    internal float m_originalHeight = 1;
    internal Node[] m_scaleElements = [];

    public void UpdateScale()
    {
        var scale = new Vector3(Math.Clamp(m_targetTransform.Height / m_originalHeight, 0, 1));
        foreach (var element in m_scaleElements) element.LocalScale = scale;
    }

    protected override void OnStart() => UpdateScale();
}
