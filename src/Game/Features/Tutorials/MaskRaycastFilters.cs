using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lets touches through the graphic beside it where one of its rectangles is.</summary>
public sealed class MaskRaycastFilters : UiComponent, IRaycastFilter
{
    readonly List<UiRect> m_transforms = [];

    public void AddTransform(UiRect rect) => m_transforms.Add(rect);

    public void RemoveTransform(UiRect rect) => m_transforms.Remove(rect);

    public bool IsHit(Vector2 screen)
    {
        foreach (var rect in m_transforms)
            if (!rect.Node.IsDestroyed && rect.Contains(screen)) return false;
        return true;
    }
}
