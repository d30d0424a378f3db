/*
 * Feeds the files of an unpacked bundle into the configs the game reads, with one creator for each
 * kind of content. EventBundleLocalLoader calls them with paths it has worked out. What they throw
 * for a bad file ends in EventBundleLoader, which then deletes the event's folder.
 * EventRewardCreator reads no file but the pictures that EventCollectionCreator has added, so it
 * must run after it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

// Each turns a file of a bundle into settings of the running game. A file that is missing or broken throws.

static class EventFile
{
    /// <summary>
    /// Text that yields no object, such as a JSON null, counts as a broken file, so callers never
    /// get null.
    /// </summary>
    public static T Read<T>(string path) where T : class =>
        PaletteJson.Read<T>(File.ReadAllText(path)) ?? throw new InvalidDataException($"\"{path}\" is empty.");
}

sealed class EventSettingsCreator(EventSettingsConfig settings)
{
    public void CreateSettings(EEventCategory category, string eventName, string path)
    {
        var own = EventFile.Read<EventItemSettings>(path);
        // Checked before anything is added, so a bundle can't bring settings for another event.
        // Case counts: "Spring" doesn't match "spring".
        if (own.EventId != eventName) throw new InvalidDataException($"Its settings are those of \"{own.EventId}\".");
        settings.AddSettings(category, own);
    }
}

static class EventLocalizationCreator
{
    /// <summary>An event need not bring texts.</summary>
    public static void CreateLocalization(string path)
    {
        if (File.Exists(path)) Terms.Import(File.ReadAllText(path));
    }
}

sealed class EventCollectionCreator(CollectionPictureConfig pictures, CollectionPictureVisualConfig visuals)
{
    public void CreateCollection(string eventName, string picturesPath, string visualPath)
    {
        // The whole list is read before the first picture is added, so a list that can't be parsed
        // adds none.
        foreach (var data in EventFile.Read<List<CollectionPictureItemData>>(picturesPath))
            pictures.AddPictureConfig(CollectionPictureItemConfig.Of(data));
        visuals.AddPictureData(eventName, EventFile.Read<CollectionPictureVisualData>(visualPath));
    }
}

sealed class EventVisualPaletteCreator(PellorPaletteVisualConfigsContainer palettes, ISpriteCreator sprites)
{
    static readonly Edges s_frameBorder = new(55, 69, 65, 62);

    public void CreateVisualPalette(string path, string imagesFolder)
    {
        var style = EventFile.Read<VelkPaletteVisualData>(path);
        // The frame has to be in the style before ToConfig is called on it. It alone gets this
        // border; the other images load with the default one.
        style.EventBookStyle.BookFrameSprite = Load(style.EventBookStyle.BookFrameName, s_frameBorder);
        palettes.AddConfig(style.ToConfig(name => Load(name, default)));

        // The name "leaf" leads to "leaf-min.png" in the images folder.
        Sprite? Load(string name, Edges border) => sprites.CreateSprite(Folders.PathInside(imagesFolder, $"{name}-min.png"), border);
    }
}

/// <summary>An event from a bundle gives its pictures, one for each chapter.</summary>
sealed class EventRewardCreator(RewardEventConfig rewards, CollectionPictureConfig pictures)
{
    public void CreateRewardConfig(string eventName)
    {
        // The query runs only where it is spread below. Three pictures make one entry with three
        // rewards of Value 1.
        var own = from picture in pictures.GetCollectionPictures()
                  where picture.EventName == eventName
                  select new RewardData { RewardType = RewardType.Picture, RewardId = picture.Id, Value = 1 };
        rewards.AddRewardData(new() { EventName = eventName, LevelsRewards = [new() { Id = $"{eventName}_reward", Rewards = [.. own] }] });
    }
}
