using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A flat thing in the world, outside of all canvases, that pointers can hit.</summary>
public interface IWorldPointerTarget
{
    /// <summary>Gets the events.</summary>
    Node HitObject { get; }
    UiRect Rect { get; }
    bool IsVisible { get; }
    bool RaycastTarget { get; }
    int SortingLayerID { get; }
    int SortingOrder { get; }

    /// <summary>Called for a point inside the rectangle: false lets the pointer through.</summary>
    bool IsHitAt(Vector2 local);
}
