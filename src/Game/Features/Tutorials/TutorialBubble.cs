using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Keeps a speech bubble near what it speaks of and out of its way: close below a short board, and past holes that it would cover.</summary>
sealed class TutorialBubble : UiComponent
{
    const float Gap = 30;

    /// <summary>A board ends in more empty room than the hand needs.</summary>
    const float IntoBoard = 90;

    internal BaseTutorialFadeWidget? m_fadeWidget;

    BaseFieldController? m_field;

    protected override void OnEnabled() => m_field = Scene.FindFirst<BaseFieldController>();

    protected override void OnLateUpdate()
    {
        var place = Node.Parent!;
        var top = Exists(m_field) ? Math.Max(m_field.FieldBounds.GetBounds(place).YMin + IntoBoard, 0) : 0;
        Rect.AnchoredPosition = new(0, m_fadeWidget is { } fade ? Dodge(top, fade, place) : top);
    }

    /// <summary>Goes up past as many holes as it must, or down where there is no room for it above them.</summary>
    float Dodge(float top, BaseTutorialFadeWidget fade, Node place)
    {
        var (start, screen) = (Rect.Rect with { Y = top - Rect.Height }, fade.Rect.GetBounds(place));
        var bounds = start;
        while (FindCovered(bounds) is { } lit) bounds.Y = lit.YMax + Gap;
        if (bounds.YMax <= screen.YMax) return bounds.YMax;
        bounds = start;
        while (FindCovered(bounds) is { } lit) bounds.Y = lit.YMin - Gap - bounds.Height;
        return bounds.YMin >= screen.YMin ? bounds.YMax : top;

        Rect? FindCovered(Rect bubble)
        {
            foreach (var hole in fade.SpawnedItems)
                if (hole.IsActive && hole.MaskTransform.GetBounds(place) is var lit && lit.Overlaps(bubble)) return lit;
            return null;
        }
    }
}
