using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>A part of a texture, shown as a picture of its own.</summary>
/// <param name="area">In pixels of the texture, from its lower left corner.</param>
public sealed class Sprite(Texture texture, Rect area, string name = "") : EngineObject(name)
{
    public Sprite(Texture texture) : this(texture, new(0, 0, texture.Width, texture.Height), texture.Name) { }

    public Texture Texture { get; } = texture;
    public Rect Area { get; } = area;

    /// <summary>The edges that keep their width when the picture is stretched, in pixels: left, lower, right, upper.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Where the picture hangs when it is placed freely, as a share of its size.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    public float PixelsPerUnit { get; init; } = 100;

    public Vector2 Size => Area.Size;

    /// <summary>The part of the texture, with 1 for its whole width and height.</summary>
    public Rect Uv => new(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Width / Texture.Width, Area.Height / Texture.Height);
}
