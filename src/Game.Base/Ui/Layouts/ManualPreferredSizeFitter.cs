using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>As large as what the node shows would like to be: a text on one line, or as high as it is once it was made narrower.</summary>
public sealed class ManualPreferredSizeFitter : ManualLayoutItem
{
    public override bool CanShrinkWidth => true;

    protected override void RecalculateInternal(IReadOnlyList<UiRect> children)
    {
        for (var axis = 0; axis < 2; axis++)
            if (Sizing(axis) == ManualSizingMode.FitContent) Rect.SetLength(axis, Clamp(axis, Layout.PreferredLength(Rect, axis)));
    }
}
