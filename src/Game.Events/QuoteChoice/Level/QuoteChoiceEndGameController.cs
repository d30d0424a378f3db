/*
 * Handles the end of a level in this event: the title, the revive, the completion and the win
 * panel. Completing a level touches three separate stores, the player's record, the event's
 * counter and the mode's own progress, and each is changed through its own model.
 */
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceEndGameController(
    UIManager uiManager, QuoteChoiceStorageModel storage, QuoteChoiceEventBundleProvider bundles, EventsStorageModel events, User user)
    : BaseEndgameController
{
    /// <summary>Where the player's record keeps the mode.</summary>
    const string BundleId = "quote_choice_event";

    /// <summary>Such a level goes by the name of its theme.</summary>
    public override string GetLevelTitle() => bundles.GetBundle(storage.CurrentLevelData.BundleId)?.ThemeName ?? "";

    public override void ReviveGame()
    {
        base.ReviveGame();
        // Counted in the mode's own progress and saved at once, so that the count survives a
        // restart.
        storage.Data.ProgressData.RevivesCount++;
        storage.Save();
    }

    public override void CompleteLevel()
    {
        user.Data.LevelsData.CompleteLevel(BundleId, 1);
        user.Save();
        // Each completed level adds one to the event's counter, whatever its mood or length.
        events.Data.AddCounterCurrency(QuoteChoiceConstants.EventName, 1);
        events.Save();
        storage.CompleteCurrentLevel();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => uiManager.ShowPanel<QuoteChoiceEventWinPanel>(data);
}
