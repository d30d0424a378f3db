namespace Halvane;

/// <summary>Distances are in points, of 1/160 inch for a finger and of 1/96 inch for a mouse; times are in seconds.</summary>
/// <param name="DragSlopDp">The way from which on a press is a drag.</param>
/// <param name="MultiTapSlopDp">How near to a tap the next one must be to go on its chain.</param>
/// <param name="MultiTapWindow">How soon it must come.</param>
/// <param name="LongPressDuration">The time that makes a press a long one.</param>
public readonly record struct GestureThresholds(float DragSlopDp, float MultiTapSlopDp, float MultiTapWindow, float LongPressDuration)
{
    public static GestureThresholds Default => new(10, 100, 0.3f, 0.5f);
}
