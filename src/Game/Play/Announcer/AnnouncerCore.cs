/*
 * Shows, before a level, a note with the share of players who passed it, and lets the caller wait
 * until the note is over. TryShowAnnouncer asks AnnouncerDataProvider whether it is time, builds
 * the text from the level's variant, stamps the time, opens the popup and awaits its end.
 * AnnouncerShowSignal is fired at the end with or without a note.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

/// <summary>The announcer has spoken, or had nothing to say.</summary>
public sealed record AnnouncerShowSignal(bool IsStartLevel);

public interface IAnnouncerCore
{
    bool CanShowAnnouncer(BaseLevelData levelData);

    /// <summary>Ends with the announcement. False when there was none.</summary>
    Task<bool> TryShowAnnouncer(BaseLevelData levelData);
}

/// <summary>Tells how many of its people the town thinks able to solve a level.</summary>
public sealed class AnnouncerCore(
    AnnouncerDataProvider dataProvider, AnnouncerStorageModel storageModel, IAttemptsCountProvider attemptsCountProvider, UIManager uiManager, SignalBus signalBus)
    : IAnnouncerCore
{
    /// <summary>
    /// Level count and cooldown are left to TryShowAnnouncer, so that the signal goes out even when
    /// nothing is shown.
    /// </summary>
    public bool CanShowAnnouncer(BaseLevelData levelData) => true;

    public async Task<bool> TryShowAnnouncer(BaseLevelData levelData)
    {
        var message = dataProvider.CanShowAnnouncer() ? GetMessage(levelData) : null;
        if (message is not null)
        {
            // Taken from LocalNow because AnnouncerDataProvider measures the cooldown against the
            // same clock.
            storageModel.Data.LastAnnouncerShowTimeStamp = TimeExtensions.GetTimestampFromDate(GameHost.Current.Time.LocalNow);
            storageModel.Save();
            var ended = new TaskCompletionSource();
            uiManager.ShowPanel<AnnouncerPopupPanel>(new AnnouncerPopupPanelData(levelData, message, () => ended.TrySetResult())).Completed += (_, isShown) =>
            {
                // A panel that was not shown never calls its end callback, and the await below
                // would hang. TrySetResult allows both ways to end the task.
                if (!isShown) ended.TrySetResult();
            };
            await ended.Task;
        }
        signalBus.TryFire(new AnnouncerShowSignal(IsStartLevel: true));
        return message is not null;
    }

    /// <summary>Null when nothing is known about the level.</summary>
    string? GetMessage(BaseLevelData levelData)
    {
        // Fewer than 2 attempts picks the first-try percentage and its text; from 2 on the general
        // one is used.
        var type = attemptsCountProvider.GetAttemptsCountCount() < 2 ? EAnnouncerType.PassedLevelFirstTry : EAnnouncerType.PassedLevel;
        var variant = levelData.GetCurrentLevelVariant();
        var percents = type == EAnnouncerType.PassedLevel ? variant?.PassedLevel : variant?.PassedLevelFirstTry;
        // "is not > 0" is also true for null, so a missing variant, a missing percentage and 0 all
        // mean no message.
        if (percents is not > 0 || dataProvider.GetDescriptionData(type) is not { } description) return null;
        return Terms.Translate(description.MessageTextFormat, Terms.WithUnit(percents.Value, "percent"));
    }
}
