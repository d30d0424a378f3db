using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Tide;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The smallest event that runs. Its one file is all that the game knows of it.</summary>
public sealed class NewEventTests
{
    const string Calendar = """
        { "status": 200, "features": { "event_schedule_data_list_tide": { "rules": [{ "force": [
          { "events_type": "Tide", "event_id": "Tide_2026_02", "start_time": "09/02/2026 00:00:00", "end_time": "16/02/2026 00:00:00", "currency": "1" }] }] } } }
        """;

    // The game finds the panels of its own rooms by itself.
    static NewEventTests() => UIPanelsGuidUtils.Add(UIPanels.Publish([], [typeof(TidePanelTemplate), typeof(TideFinishPanelTemplate)]));

    [Fact]
    public void A_new_event_needs_nothing_but_its_installer()
    {
        using var folder = new TestFolder();
        var clock = new ManualClock(new DateTimeOffset(2026, 2, 10, 12, 0, 0, TimeSpan.Zero));
        using (var before = new PlayedGame(folder.Path, clock: clock))
        {
            before.WaitForMenu();
            before.SkipToLevel(20);
            before.Quit();
        }
        using var game = new PlayedGame(folder.Path, clock: clock, with: [new TideInstaller()]);
        Terms.Import("Key,English\ntide.title,The Tide\ntide.about,The tide has left a chest.\ntide.rules,Shells lie on some cells.");
        game.Server.Answer("remote-values.json", static _ => new() { Content = new StringContent("""{ "growthbook_config_version": 7 }""") });
        game.Server.Answer("features.json", static _ => new() { Content = new StringContent(Calendar) });

        game.WaitFor<TidePanel>();
        game.Wait(2);
        game.Press(Key.Escape);
        game.WaitForMenu();
        game.StartLevel();
        game.SolveLevel();
        game.Wait(1);
        game.TapNext();

        var open = game.WaitFor<TidePanel>().m_playButton;
        game.WaitUntil(() => open.IsWithinReach(), "for the full chest");
        var hints = game.Container.Resolve<HintStorageModel>().Data;
        var count = hints.HintCount;
        game.Tap(open.Node);
        game.WaitForMenu();
        Assert.Equal(count + 3, hints.HintCount);
        Assert.Contains("Tide_2026_02", game.Container.Resolve<EventsStorageModel>().Data.CompletedEvents);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_guide_shows_it_as_it_is()
    {
        Assert.Contains(File.ReadAllText(SourceFile.Beside("TideInstaller.cs")), File.ReadAllText(SourceFile.Beside("../../src/Game.Events/README.md")));
    }
}
