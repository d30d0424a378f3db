/*
 * Carries parts of finished events over to later starts. The recorder copies them from the live
 * configs and the bundle's text file into the storage, whose Keep methods replace older entries.
 * At a later start the two initializations put the saved texts and settings back into the game.
 */
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Keeps of an event that ends what its pictures need in the collection.</summary>
public sealed class EventBundleLocalRecorder(
    BundleLoaderStorageModel storage, CollectionPictureVisualConfig visuals, CollectionPictureConfig pictures, EventSettingsConfig settings)
{
    /// <summary>
    /// Settings that aren't known are skipped, and the save is written all the same.
    /// </summary>
    public void RecordThematicsEventSettings(EEventCategory category, string eventName)
    {
        if (settings.GetEventItemSettings(eventName) is { } item) storage.Data.Keep(category, item);
        storage.Save();
    }

    public void RecordThematicsEventCollectionPicture(string eventName, IEnumerable<string> pictureIds)
    {
        foreach (var id in pictureIds)
            if (pictures.GetPictureItemConfig(id) is { } picture) storage.Data.Keep(picture.GetItemData());
        storage.Data.Keep(visuals.GetPictureData(eventName, 0));
        storage.Save();
    }

    public void RecordThematicsEventLocalization(string path)
    {
        if (!File.Exists(path)) return;
        // A table that can't be read leaves the stored one as it was, since KeepLocalization
        // assigns its result last.
        Log.Try(() => storage.Data.KeepLocalization(File.ReadAllText(path)));
        storage.Save();
    }
}

sealed class EventLocalizationInitialization(BundleLoaderStorageModel storage) : IEventConfigInitialization
{
    public void InitializeConfig()
    {
        // Without these texts pictures lack their titles. Failing would cost all events.
        if (storage.Data.Localization is { Length: > 0 } table) Log.Try(() => Terms.Import(table));
    }
}

/// <summary>
/// Hands back the saved settings category by category, so they don't depend on a bundle being
/// there.
/// </summary>
sealed class EventSettingsInitialization(BundleLoaderStorageModel storage, EventSettingsConfig settings) : IEventConfigInitialization
{
    public void InitializeConfig()
    {
        foreach (var (category, items) in storage.Data.EventItemSettingsList) settings.AddSettings(category, items);
    }
}
