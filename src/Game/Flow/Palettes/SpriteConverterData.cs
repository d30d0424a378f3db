/*
 * Stands for a sprite entry in the palette file, with the picture given by name only.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

public sealed class SpriteConverterData : PellorPaletteData
{
    public Color Color { get; set; } = Color.White;
    public string SpriteName { get; set; } = "";
    public bool OverwriteSpriteBorders { get; set; }
    public Vector4 SpriteBorders { get; set; }

    /// <summary>
    /// The name of the sprite itself goes before SpriteName, which counts only where that is null.
    /// </summary>
    public static SpriteConverterData Of(SpriteData data) => new()
    {
        Id = data.Id, Color = data.Color, SpriteName = data.Sprite?.Name ?? data.SpriteName,
        OverwriteSpriteBorders = data.OverwriteSpriteBorders, SpriteBorders = data.SpriteBorders,
    };

    /// <summary>
    /// SpriteName is kept beside a null sprite, so writing the entry again doesn't lose it.
    /// </summary>
    public SpriteData GetData(Sprite? sprite) => new()
    {
        Id = Id, Color = Color, Sprite = sprite, SpriteName = SpriteName, OverwriteSpriteBorders = OverwriteSpriteBorders, SpriteBorders = SpriteBorders,
    };
}
