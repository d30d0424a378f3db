namespace Zarnock.Engine.UI;

public enum CanvasMode
{
    /// <summary>Lies on the screen, whatever the cameras show.</summary>
    Overlay,
    /// <summary>The same, but gone while its camera is off.</summary>
    Camera,
    /// <summary>Stands in the world and is seen through the cameras.</summary>
    World,
}
