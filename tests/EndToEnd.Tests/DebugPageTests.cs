using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class DebugPageTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public DebugPageTests() => DebugSettings.IsEnabled = true;

    public void Dispose()
    {
        DebugSettings.IsEnabled = false;
        m_folder.Dispose();
    }

    [Fact]
    public void A_tester_wins_a_level_without_playing_it_and_then_begins_the_game_anew()
    {
        using (var game = new PlayedGame(m_folder.Path))
        {
            game.WaitForMenu();
            var level = Page<LevelDebugGame>(game);
            level.CompleteCurrentLevel();
            game.StartLevel();
            var blanks = game.BoardText.Count('_');
            level.SolveSelectedCell();
            Assert.Equal(blanks - 1, game.BoardText.Count('_'));
            level.CompleteCurrentLevel();
            game.WaitForScreen("won");
            game.GoOn();
            Assert.Equal(1, LevelsWon(game));

            var clearing = Page<MainModuleDebug>(game).ClearAllProgress();
            game.WaitUntil(() => clearing.IsCompleted, "for the saves to go");
            Assert.True(clearing.IsCompletedSuccessfully);
            Assert.Empty(game.Errors);
        }
        using (var game = new PlayedGame(m_folder.Path))
        {
            game.WaitForMenu();
            Assert.Equal(0, LevelsWon(game));
        }

        static int LevelsWon(PlayedGame game) => game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value;
    }

    [Fact]
    public void Test_popups_wait_for_their_moment_and_come_once()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        var page = Page<PopupsModuleDebug>(game);
        (page.TriggerType, page.Priority) = (PopupTriggerType.ForceUpdate, PopupInfo.Always);
        page.AddPopupToStack();
        page.DebugPopupVariant = DebugPopupType.Alternative;
        page.AddPopupToStack();

        var (signals, queue) = (game.Container.Resolve<SignalBus>(), game.Container.Resolve<IPopupsQueueModule>());
        signals.Fire(new ForceUpdatePopupQueueSignal());
        game.Tap(Assert.IsType<DebugStackablePanel>(game.WaitFor<DebugStackablePanel>()).m_closeButton.Node);
        game.WaitFor<DebugAlternativeStackablePanel>();
        game.Wait(1);
        game.Press(Key.Return);
        game.WaitUntil(() => !queue.HasActivePopups.CurrentValue, "for the last popup to close");

        signals.Fire(new ForceUpdatePopupQueueSignal());
        Assert.False(queue.HasActivePopups.CurrentValue);
        Assert.Empty(game.Errors);
    }

    static T Page<T>(PlayedGame game) => game.Container.Resolve<OptionsService>().Containers.OfType<T>().Single();
}
