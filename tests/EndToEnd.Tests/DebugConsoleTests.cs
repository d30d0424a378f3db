using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class DebugConsoleTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public DebugConsoleTests() => DebugSettings.IsEnabled = true;

    public void Dispose()
    {
        DebugSettings.IsEnabled = false;
        m_folder.Dispose();
    }

    [Fact]
    public void A_tester_finds_a_cheat_uses_it_and_has_it_at_hand_the_next_day()
    {
        using (var game = new PlayedGame(m_folder.Path))
        {
            game.WaitForMenu();
            var runtime = PlayedGame.Find<PellorDebugRuntime>()!;
            game.Tap(runtime.m_openButton.Node);
            // Every page can be shown.
            game.Tap(runtime.m_cheats.m_unwrapButton.Node);
            Assert.Superset(new HashSet<string> { "Game", "UI", "User", "Logs", "Tools", "VERSION PANEL" }, runtime.m_cheats.Groups.Select(group => group.Title).ToHashSet());

            runtime.m_cheats.Fold(runtime.m_cheats.Groups.Single(group => group.Title == "User"));
            game.Tap(runtime.m_cheats.m_filterField.Node);
            game.Type("coinscount");
            var row = runtime.m_cheats.Groups.Single(group => group.Title == "User").Rows.Single();
            game.Tap(row.Node.FindBelow<TextField>()!.Node);
            game.Tap(row.Node.FindBelow<TextField>()!.Node);
            game.Type("250");
            game.Tap(row.Star!.Node);
            game.Tap(runtime.m_cheats.m_filterField.Node);
            foreach (var _ in "coinscount") game.Press(Key.Backspace);
            Assert.Equal(["User"], runtime.m_cheats.Groups.Where(group => !group.IsOpen).Select(group => group.Title));
            game.Press(Key.Escape);
            game.WaitForMenu();
            Assert.Equal(250, game.Container.Resolve<User>().CoinsCount);
            Assert.Empty(game.Errors);
        }
        using (var game = new PlayedGame(m_folder.Path))
        {
            game.WaitForMenu();
            var runtime = PlayedGame.Find<PellorDebugRuntime>()!;
            // What had the keys beneath it hears no more of them.
            EventSystem.Current!.Select(runtime.Node);
            game.Press(Key.F12);
            Assert.Null(EventSystem.Current.SelectedNode);
            Assert.Equal("CoinsCount", Assert.Single(PlayedGame.Find<BasePellorDebugUI>()!.m_favoritesGroup.Rows).Member.Label);

            // The keys find their way about in it, and the Enter that closes it starts no level behind it.
            for (var step = 0; step < 5 && EventSystem.Current!.SelectedNode != runtime.m_closeButton.Node; step++) game.Press(Key.Tab);
            game.Press(Key.Return);
            game.Wait(2);
            Assert.Equal((false, "menu"), (runtime.IsOpen, game.ScreenName));
        }
    }

    [Fact]
    public void An_error_shows_a_badge_and_can_be_read_at_the_end_of_the_log()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        var runtime = PlayedGame.Find<PellorDebugRuntime>()!;
        for (var i = 0; i < 200; i++) Log.Info($"Message {i}");
        Log.Error("The last");
        game.Wait(4.5);
        Assert.True(runtime.m_errorNotification.Node.ActiveSelf);
        game.Wait(1);
        Assert.False(runtime.m_errorNotification.Node.ActiveSelf);

        game.Press(Key.F12);
        game.Tap(runtime.m_tabConsoleButton.Node);
        game.Wait(0.3);
        var rows = runtime.m_console.m_list.Content!.Node.Children;
        Assert.InRange(rows.Count, 10, 40);
        game.Tap(rows.Single(row => row.ActiveSelf && row.FindBelow<Halvane.Glyphora>()!.Text.EndsWith("The last")));
        game.Tap(runtime.m_console.m_copyButton.Node);
        Assert.Equal("The last", game.Host.Platform.Clipboard.Text);
    }
}
