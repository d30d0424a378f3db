/*
 * Builds a palette from a style's JSON file, gives each sprite entry its picture from the sprites
 * folder, and registers the result under VisualConfigId, the key by which it is later found and
 * removed. Nothing is added for an event without file names or when the JSON yields no data.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

public sealed class EventsReskinStyleCreator(EventsReskinFilesProvider files, PellorPaletteVisualConfigsContainer palettes, ISpriteCreator sprites)
    : IEventReskinDataCreator
{
    public void CreateData(EventStyle style)
    {
        if (files.GetFilesData(style) is not { } names) return;
        if (PaletteJson.Read(File.ReadAllText(files.GetDataFile(style, _ => names.StyleFileName)!)) is not { } data) return;
        var folder = Path.Combine(files.GetEventStylePath(style), names.SpritesFolderName);
        var palette = data.ToConfig(static _ => null);
        palette.Id = style.VisualConfigId;
        foreach (var entry in palette.SpriteDataList)
        {
            var border = entry.OverwriteSpriteBorders ? entry.SpriteBorders : default;
            // With the default format, an entry named coin is read from coin-min.png.
            var path = Folders.PathInside(folder, $"{entry.SpriteName}-min{names.SpritesFormat}");
            entry.Sprite = sprites.CreateSprite(path, new(border.X, border.Y, border.Z, border.W));
        }
        palettes.AddConfig(palette);
    }
}
