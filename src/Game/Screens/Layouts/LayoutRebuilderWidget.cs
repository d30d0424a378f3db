using R3;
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
