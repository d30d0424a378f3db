/*
 * Records a win in three storages, each saved in turn: the book's own progress, the user's level
 * bundles under the same event name, and the event's currency counter. A revive touches only the
 * first. All of it applies to the book that is current in the thematic storage.
 */
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>Keeps a book's progress as its levels end. Each that is won is one of the event's currency.</summary>
public sealed class ThematicsEventEndGameController(UIManager uiManager, ThematicsEventStorageModel storage, EventsStorageModel events, User user)
    : BaseEndgameController
{
    public override void ShowWinPanel(bool fromDebug) =>
        uiManager.ShowPanel<ThematicsEventWinPanel>(new BaseWinPanelPanelData(LevelData!, this, fromDebug));

    public override void ReviveGame()
    {
        base.ReviveGame();
        storage.Data.Current.RevivesCount++;
        storage.Save();
    }

    public override void CompleteLevel()
    {
        var (book, eventName) = (storage.Data.Current, storage.Data.CurrentLevelsEventName);
        // Raised before it is read: from index 4, both the user's index and the newly completed
        // level become 5.
        var next = ++book.CurrentLevelIndex.Value;
        // Both count for one level only, so the next starts from zero.
        book.AttemptsCount = book.RevivesCount = 0;
        storage.Data.AllCompletedLevelsCount++;
        storage.Save();

        var bundles = user.Data.LevelsData.BundlesProgress;
        bundles.TryAdd(eventName, new() { BundleId = eventName });
        bundles[eventName].CurrentLevelIndex.Value = next;
        bundles[eventName].CompletedLevels.Add(next);
        user.Save();

        events.Data.AddCounterCurrency(eventName, 1);
        events.Save();
    }
}
