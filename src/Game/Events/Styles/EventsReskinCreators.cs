using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

/// <summary>Turns a file of a style that is on the device into something of the running game.</summary>
public interface IEventReskinDataCreator
{
    void CreateData(EventStyle style);
}

public sealed class EventsReskinLocalizationCreator(EventsReskinFilesProvider files) : IEventReskinDataCreator
{
    public void CreateData(EventStyle style)
    {
        if (files.GetDataFile(style, names => names.LocalizationFileName) is { } path) Terms.Import(File.ReadAllText(path));
    }
}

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
            var path = Folders.PathInside(folder, $"{entry.SpriteName}-min{names.SpritesFormat}");
            entry.Sprite = sprites.CreateSprite(path, new(border.X, border.Y, border.Z, border.W));
        }
        palettes.AddConfig(palette);
    }
}

/// <summary>Knows the events that can be dressed in a style.</summary>
public sealed class EventsReskinFactory(Container container)
{
    public DefaultEventStyleLoader? GetLoaderById(string eventName) =>
        eventName is EventsConstants.EventsNames.Chest or EventsConstants.EventsNames.AdaptiveChest or EventsConstants.EventsNames.StreakTournament
            ? container.Create<DefaultEventStyleLoader>()
            : null;

    /// <summary>An event whose styles bring reminders binds their creator under its name.</summary>
    public IEventReskinDataCreator? GetNotificationCreator(string eventName) => container.TryResolve<IEventReskinDataCreator>(eventName);
}
