/*
 * Decides whether enough levels are solved and enough time has passed for an announcement, and
 * hands out its wording from the config. It only reads the time of the last one; AnnouncerCore
 * writes it.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Play;

/// <summary>Knows whether the player is to hear something, and in which words.</summary>
public sealed class AnnouncerDataProvider(AnnouncerConfig config, AnnouncerStorageModel storageModel, ICompletedLevelsCountProvider completedLevelsCountProvider)
{
    public bool CanShowAnnouncer()
    {
        if (completedLevelsCountProvider.GetCompletedLevelsCount() < config.AvailableLevel) return false;
        var last = TimeExtensions.GetDateTimeFromTimestamp(storageModel.Data.LastAnnouncerShowTimeStamp);
        // TotalMinutes keeps fractions: with a cooldown of 30, 29.5 minutes are too few and
        // exactly 30 are enough.
        return config.CooldownInMinutes <= 0 || (GameHost.Current.Time.LocalNow - last).TotalMinutes >= config.CooldownInMinutes;
    }

    public AnnouncerDescriptionDataItem? GetDescriptionData(EAnnouncerType type) => config.GetDescriptionData(type);
}
