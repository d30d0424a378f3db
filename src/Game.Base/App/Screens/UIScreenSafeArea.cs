using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Zarnock.Game.App;

/// <summary>Keeps a rectangle that fills its parent out of what a camera hole or rounded corners cover.</summary>
public sealed class UIScreenSafeArea : UiComponent
{
    /// <summary>The sides that make room.</summary>
    internal bool m_leftSide = true, m_rightSide = true, m_upSide = true, m_bottomSide = true;

    public void ResizeSafeArea()
    {
        var pixels = GetScreenSafeArea();
        Vector2 min = Corner(new(pixels.XMin, pixels.YMin)), max = Corner(new(pixels.XMax, pixels.YMax)) - UiScreen.ReferenceSize;
        Rect.OffsetMin = new(m_leftSide ? min.X : 0, m_bottomSide ? min.Y : 0);
        Rect.OffsetMax = new(m_rightSide ? max.X : 0, m_upSide ? max.Y : 0);

        // Beside the picture there is nothing that could be covered.
        static Vector2 Corner(Vector2 screen)
        {
            var world = UiScreen.ToWorld(screen);
            return Vector2.Clamp(new(world.X, world.Y), default, UiScreen.ReferenceSize);
        }
    }

    /// <summary>In pixels from the lower left corner.</summary>
    public static Rect GetScreenSafeArea() => GameHost.Current.Platform.Window.SafeArea;

    protected override void OnEnabled()
    {
        UiScreen.Resized += ResizeSafeArea;
        ResizeSafeArea();
    }

    protected override void OnDisabled() => UiScreen.Resized -= ResizeSafeArea;
}
