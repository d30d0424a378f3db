/*
 * Moves old loose files into the save once, when BundleLoaderWaiter calls ProcessMigrate at the
 * start. Take merges the files of one folder into the storage and returns the paths it found,
 * which are deleted after the save is written.
 */
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Events;

/// <summary>Takes into the save what earlier versions kept of finished events in loose files.</summary>
public sealed class BundleLoaderMigration(BundleLoaderStorageModel storage)
{
    public async Task ProcessMigrate()
    {
        if (storage.Data.MigrationCompleted) return;
        // If reading throws here, the mark below stays unset and the next start repeats it all.
        // That makes no duplicates, since Keep replaces an entry with the same key.
        var taken = Take("ThematicsEvent", EEventCategory.Thematic).Concat(Take("SolitaireEvent", EEventCategory.Solitaire)).ToList();
        storage.Data.MigrationCompleted = true;
        storage.Save();
        if (taken.Count == 0) return;
        // They go only when what they held is safe.
        await storage.Saving;
        foreach (var file in taken) PellorFileSystemUtils.TryDeleteFile(file);
    }

    List<string> Take(string folder, EEventCategory category)
    {
        var taken = new List<string>();
        foreach (var settings in Items<EventItemSettings>("EventSettingsConfig.txt")) storage.Data.Keep(category, settings);
        foreach (var visual in Items<CollectionPictureVisualData>("CollectionVisualConfig.txt")) storage.Data.Keep(visual);
        foreach (var picture in Items<CollectionPictureItemData>("EventPicturesConfig.txt")) storage.Data.Keep(picture);
        storage.Data.KeepLocalization(Content("Localization.txt"));
        return taken;

        // A missing or empty file, or one holding a JSON null, gives no items; broken JSON throws.
        List<T> Items<T>(string name) => Content(name) is { Length: > 0 } json ? PaletteJson.Read<List<T>>(json) ?? [] : [];

        string Content(string name)
        {
            var path = Path.Combine(EventBundlePaths.Root, folder, name);
            if (!File.Exists(path)) return "";
            // Noted even if the file turns out empty, so that it is deleted too.
            taken.Add(path);
            return File.ReadAllText(path);
        }
    }
}
