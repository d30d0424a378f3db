using Zarnock.Engine;

namespace Halvane;

/// <summary>A component that cuts what is drawn below its node, without being a mask.</summary>
public interface ICanvasClipSource
{
    /// <summary>In its own space; null while it cuts nothing.</summary>
    Rect? CanvasClipRect { get; }
}
