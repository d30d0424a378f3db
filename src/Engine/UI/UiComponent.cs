using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>A component that works on its node's rectangle: a node gets one with its first UI component.</summary>
public abstract class UiComponent : Component
{
    public UiRect Rect => Node.Rect!;
}
