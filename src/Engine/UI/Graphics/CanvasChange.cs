namespace Zarnock.Engine.UI;

/// <summary>What a canvas must take over from a renderer before it draws again.</summary>
[Flags]
enum CanvasChange
{
    None = 0,
    /// <summary>Places or colours of the same vertices.</summary>
    Vertices = 1,
    /// <summary>Another mesh.</summary>
    Mesh = 2,
    /// <summary>Material, texture, clipping or visibility.</summary>
    Style = 4,
    /// <summary>The number of draws.</summary>
    Order = 8,
}
