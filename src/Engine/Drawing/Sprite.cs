using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>A picture to be shown: a part of a texture and how large it is on the canvas.</summary>
public sealed class Sprite : EngineObject
{
    /// <param name="texelRect">The part in texels, from the texture's lower left corner; the whole texture when left out.</param>
    /// <param name="border">The edges that keep their size when the picture is stretched, in units of the canvas.</param>
    /// <param name="texelsPerUnit">Above 1, the picture is finer than the canvas and stays sharp on large screens.</param>
    /// <param name="pivot">Where the picture hangs when it is placed freely, as a share of its size; the centre when left out.</param>
    public Sprite(Texture texture, Rect? texelRect = null, Edges border = default, float texelsPerUnit = 1, Vector2? pivot = null, string name = "")
        : base(name == "" ? texture.Name : name)
    {
        Texture = texture;
        TexelRect = texelRect ?? new Rect(0, 0, texture.Width, texture.Height);
        Border = border;
        TexelsPerUnit = texelsPerUnit;
        Pivot = pivot ?? new Vector2(0.5f);
    }

    public Texture Texture { get; }
    public Rect TexelRect { get; }
    public Edges Border { get; }
    public float TexelsPerUnit { get; }
    public Vector2 Pivot { get; }

    /// <summary>The size on the canvas at which the picture is neither shrunk nor stretched.</summary>
    public Vector2 Size => TexelRect.Size / TexelsPerUnit;

    /// <summary>The part as shares of the texture, as vertices have it.</summary>
    public Rect UvRect => new(TexelRect.X / Texture.Width, TexelRect.Y / Texture.Height, TexelRect.Width / Texture.Width, TexelRect.Height / Texture.Height);
}
