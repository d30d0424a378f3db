using System.Numerics;

namespace Zarnock.Engine.UI;

/// <summary>Decides whether pointers hit the graphics on its node and below.</summary>
public interface IRaycastFilter
{
    /// <param name="screen">In pixels from the lower left corner of the window.</param>
    bool IsHit(Vector2 screen);
}
