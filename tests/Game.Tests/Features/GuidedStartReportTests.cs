/*
 * Plays the guided start through to the menu and compares the events sent on the way with the
 * expected steps. For five positions it waits until the level and its keyboard are there, then
 * fills the field, which leads on to the next.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Tests.Screens;

namespace Zarnock.Game.Tests.Features;

public sealed class GuidedStartReportTests
{
    [Fact]
    public void Each_step_is_reported_once_and_only_the_three_that_teach_count_as_levels()
    {
        using var game = new StartedGame(features: ["gameplay_tutorial_remote_data"]);
        var sent = new SentEvents(game.Container);

        for (var position = 0; position < 5; position++)
        {
            game.Until(() => Scene.FindFirst<BaseKeyboardController>()?.KeyboardButtons.Count > 0 && LevelDataProvider.CurrentData!.GetLevelId() == $"english_tutorial_{position}");
            var field = Scene.FindFirst<GameplayTutorialFieldController>()!;
            // A field that is already full has no cell to click, so it is completed by this call
            // instead.
            if (field.IsFieldCompleted()) field.DebugCompleteLevel(skipStages: false);
            foreach (var cell in field.EmptyCells)
            {
                // The cell is chosen before the key, which carries that cell's own solution.
                cell.EmulationClick();
                Scene.FindFirst<BaseKeyboardController>()!.InvokeEventClickedKeyboard(cell.Data.SymbolData.ResultValue);
            }
        }
        game.UntilMenu();

        object[] steps =
        [
            "tutor_1_popup_game_objective", "tutor_2_choose_cell", "tutor_2_choose_keyboard_key", "tutor_3_popup_green_letter", "tutor_4_popup_mistake_counter",
            "tutor_5_popup_congratulations",
        ];
        // Whole lists are compared, so a step that is repeated, missing or out of order fails.
        Assert.Equal(steps, sent.Get("tutorial_start_step", "step_name"));
        Assert.Equal(steps, sent.Get("tutorial_complete_step", "step_name"));
        Assert.Equal(3, sent.Get("game_start_level", "").Count);
        Assert.Empty(game.Errors);
    }
}
