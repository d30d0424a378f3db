/*
 * Marks visual properties as bits that combine: Color with Sprite is 6.
 */
namespace Zarnock.Game.Events.Leagues;

/// <summary>What a visual carries.</summary>
[Flags]
public enum ThemeGraphicType
{
    Color = 2,
    Sprite = 4,
    Gradient = 8,
    Material = 16,
    Vector3 = 32,
    GlyphoraStroke = 64,
}
