namespace Zarnock.Engine.Assets;

/// <summary>Widths of the edges of a picture that are not stretched with it.</summary>
public readonly record struct SpriteBorder(float Left, float Bottom, float Right, float Top)
{
    public bool IsEmpty => this == default;
}
