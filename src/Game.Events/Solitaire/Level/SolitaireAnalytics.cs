/*
 * Sends the game_shuffle_hand event, adding the theme of the current mode and the lock counts of
 * the current level to what the caller passes in.
 */
using Zarnock.Game.Analytics;
using Zarnock.Game.Board;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Reports that the hand was filled, with how the level stands.</summary>
public sealed class SolitaireAnalytics(IAnalytics analytics, ILevelModeInfoProvider levelModeInfoProvider)
{
    public void SendUpdateDeckEvent(string reason, string action, int handCardsCount, int completeCharactersCount)
    {
        // With no level loaded the id is empty, and the lock counts are looked up with that.
        var (mode, levelId) = (levelModeInfoProvider.GetCurrentLevelModeInfo(), LevelDataProvider.CurrentData?.GetLevelId() ?? "");
        // Here step_number carries the count of completed characters, and qty the cards in the
        // hand.
        analytics.CustomEvent("game_shuffle_hand", new()
        {
            ["reason"] = reason, ["action"] = action, ["qty"] = handCardsCount, ["step_number"] = completeCharactersCount,
            ["level_theme"] = mode.GetThemeName(), ["level_theme_number"] = mode.GetCurrentThemeNumber(),
            ["number_of_1_lockers"] = BlockerStaticProvider.GetAllBlockerCount(levelId),
            ["number_of_2_lockers"] = BlockerStaticProvider.GetTwiceBlockerCount(levelId),
        });
    }
}
