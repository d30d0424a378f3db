using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Assets;

/// <summary>A picture to be shown: a part of a texture and how large it is on the canvas.</summary>
public sealed class Sprite : EngineObject
{
    /// <param name="rect">The part in texels, from the texture's lower left corner; the whole texture when left out.</param>
    /// <param name="texelsPerUnit">Above 1, the picture is finer than the canvas and stays sharp on large screens.</param>
    public Sprite(Texture texture, Rect? rect = null, SpriteBorder border = default, float texelsPerUnit = 1, string name = "")
        : base(name == "" ? texture.Name : name)
    {
        Texture = texture;
        TexelRect = rect ?? new Rect(0, 0, texture.Width, texture.Height);
        Border = border;
        TexelsPerUnit = texelsPerUnit;
    }

    public Texture Texture { get; }
    public Rect TexelRect { get; }
    public float TexelsPerUnit { get; }

    /// <summary>The edges that keep their size when the picture is stretched, in units of the canvas.</summary>
    public SpriteBorder Border { get; }

    /// <summary>The size on the canvas at which the picture is neither shrunk nor stretched.</summary>
    public Vector2 Size => TexelRect.Size / TexelsPerUnit;

    /// <summary>The part as shares of the texture, as vertices have it.</summary>
    public Rect UvRect => new(TexelRect.X / Texture.Width, TexelRect.Y / Texture.Height, TexelRect.Width / Texture.Width, TexelRect.Height / Texture.Height);
}
