using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

public enum SwipeDirection
{
    Up = 0,
    Down = 1,
    Right = 2,
    Left = 3,
}

/// <summary>Tells taps from swipes. Ways are measured in shares of the window.</summary>
public sealed class SwipeDetectorWidget : UiComponent, IPointerClickHandler, IDragHandler, IEndDragHandler
{
    /// <summary>From here on it is a swipe.</summary>
    internal float m_swipeDetectionMagnitude = 0.5f;

    public event Action? OnTap;
    public event Action<SwipeDirection>? OnSwipe;

    public void OnPointerClick(PointerEventData data)
    {
        if (WayOf(data).Length() < m_swipeDetectionMagnitude) OnTap?.Invoke();
    }

    public void OnDrag(PointerEventData data) { }

    public void OnEndDrag(PointerEventData data)
    {
        var way = WayOf(data);
        if (way.Length() >= m_swipeDetectionMagnitude) OnSwipe?.Invoke(GetSwipeDirection(way));
    }

    /// <summary>Exactly diagonal is up or down.</summary>
    public static SwipeDirection GetSwipeDirection(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y)
        ? way.X > 0 ? SwipeDirection.Right : SwipeDirection.Left
        : way.Y > 0 ? SwipeDirection.Up : SwipeDirection.Down;

    static Vector2 WayOf(PointerEventData data) => (data.Position - data.PressPosition) / UiScreen.PixelSize;
}
