using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>A component that works on its node's rectangle: a node gets one with its first UI component.</summary>
public abstract class UiComponent : Component
{
    public UiRect Rect => Node.Rect!;

    /// <summary>Does what was put off until the canvases are rebuilt. <see cref="CanvasUpdates"/> calls it, or whoever can't wait.</summary>
    public virtual void Rebuild(CanvasStep step) { }

    /// <summary>A canvas group above came, went or changed what it allows. Its alpha doesn't count.</summary>
    protected internal virtual void OnCanvasGroupChanged() { }

    /// <summary>Waits in <see cref="CanvasUpdates"/>.</summary>
    internal bool IsMarkedForRebuild { get; set; }
}
