using System.ComponentModel;
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Tests.Screens;

namespace Zarnock.Game.Tests.DebugTools;

public sealed class ConsoleTests
{
    [Fact]
    public void The_log_keeps_its_newest_messages_and_shows_those_that_are_wanted()
    {
        var log = new ConsoleLog();
        log.Add(new(LogSeverity.Exception, "the oldest"), default);
        for (var i = 0; i < ConsoleLog.MaxLogEntries; i++) log.Add(new(i % 2 == 0 ? LogSeverity.Log : LogSeverity.Warning, $"xABC{i}"), default);
        Assert.Equal((0, 500, 1000), (log.CountOf(ConsoleKind.Error), log.CountOf(ConsoleKind.Warning), log.FilteredLogs.Count));

        log.Toggle(ConsoleKind.Warning);
        log.Filter = "abc99";
        Assert.Equal(["xABC990", "xABC992", "xABC994", "xABC996", "xABC998"], log.FilteredLogs.Select(entry => entry.Message));
        log.Clear();
        Assert.Equal(1001, log.Add(new(LogSeverity.Log, "new"), default).Id);
    }

    [Theory]
    [InlineData("one\ntwo", 1, "[14:03:07:045] one\ntwo")]
    [InlineData("one\ntwo\nthree", 1, "[14:03:07:045] one\ntwo...")]
    [InlineData("x", 500, "xx...")]
    public void A_preview_has_two_short_lines(string message, int times, string end)
    {
        var preview = new ConsoleEntry(0, new(2026, 1, 1, 14, 3, 7, 45), LogSeverity.Log, string.Concat(Enumerable.Repeat(message, times)), "").Preview;
        Assert.EndsWith(end, preview);
        Assert.InRange(preview.Length, 1, 303);
    }

    [Fact]
    public void Rows_are_ordered_filtered_and_taken_to_the_favourites_and_back()
    {
        using var host = new ScreenHost();
        var (cheats, page) = (new PellorDebugRuntimeTemplate().Create().m_cheats, new Page());
        cheats.ProcessContainer(page, PellorDebugCatalog.GetMembers(typeof(Page)));
        Assert.Equal("DEV: First Lives Last | Alpha: m_seed Broken | Zeta: Day", Listed());

        var lives = cheats.Groups.First().Rows[1];
        cheats.SetFavoriteState(lives, true);
        cheats.m_filterField.Text = "ZET";
        Assert.Equal("Zeta: Day", Listed());
        Assert.Equal([lives], cheats.m_favoritesGroup.Rows);

        cheats.SetFavoriteState(lives, false);
        cheats.m_filterField.Text = "st";
        Assert.Equal("DEV: First Last", Listed());
        cheats.m_filterField.Text = "begin";
        Assert.Equal("DEV: First", Listed());

        string Listed()
        {
            cheats.Arrange();
            return string.Join(" | ", cheats.Groups.Where(group => group.Rows.Count > 0)
                .Select(group => $"{group.Title}: {string.Join(' ', group.Rows.Select(row => row.Member.Label))}"));
        }
    }

    [Fact]
    public void Values_stay_within_their_kinds_and_ranges()
    {
        using var host = new ScreenHost();
        var page = new Page();
        var members = PellorDebugCatalog.GetMembers(typeof(Page)).ToDictionary(entry => entry.Member.Name, entry => new DebugMember(page, entry));
        members["Lives"].Write("99");
        members["Lives"].Step(-1);
        members["Day"].Step(-1);
        members["m_seed"].Write("abc");
        Assert.Equal((3, DayOfWeek.Saturday, "7", ""), (page.Lives, page.Day, members["m_seed"].Text, members["Broken"].Text));
        Assert.StartsWith("Error converting abc to Int64", Assert.Single(host.Game.Errors));
    }

    [Fact]
    public void Settings_that_can_not_be_read_are_not_written_over()
    {
        using var host = new ScreenHost();
        var path = PellorDebugRuntime.SettingsPath;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, """{ "items": ["gone"], "scale": 0 }""");
        var settings = DebugSettingsWrapper.Load(path);
        Assert.Equal(("gone", 1.5f), (Assert.Single(settings.Items), settings.Scale));

        File.WriteAllText(path, "{ broken");
        settings.Save();
        Assert.Equal("{ broken", File.ReadAllText(path));
        Assert.StartsWith("Failed to save debug settings", Assert.Single(host.Game.Errors));
    }

    [Theory]
    [InlineData(10, 0.1, true, "tapped")]
    [InlineData(25, 1, true, "")]
    [InlineData(15, 1, true, "started 30 ended")]
    [InlineData(0, 2, false, "tapped")]
    public void A_press_is_a_tap_a_drag_or_nothing(float slip, double seconds, bool canDrag, string expected)
    {
        using var host = new ScreenHost();
        var (grip, events) = (new LongPressDragManipulator { IsDragEnabled = canDrag }, new List<string>());
        grip.Tapped += () => events.Add("tapped");
        grip.DragStarted += () => events.Add("started");
        grip.Dragged += offset => events.Add($"{offset.X:0}");
        grip.DragEnded += () => events.Add("ended");
        host.Show(new Node("Grip", rect: UiRect.Fill()) { new Shape(), grip });

        Send(InputEvent.MouseDown(At(0)), 0.01);
        Send(InputEvent.MouseMove(At(slip)), seconds);
        if (events.Count > 0) Send(InputEvent.MouseMove(At(slip += 30)), 0.05);
        Send(InputEvent.MouseUp(At(slip)), 0.05);
        Assert.Equal(expected, string.Join(' ', events));

        static Vector2 At(float x) => UiScreen.ToScreen(new(500 + x, 500, 0));

        void Send(InputEvent input, double wait)
        {
            InputState.Current.Send(input);
            host.Wait(wait);
        }
    }

    sealed class Page : BaseModuleDebug
    {
        [DebugFeat("Alpha")] internal long m_seed = 7;

        [Category("Zeta")] public DayOfWeek Day { get; set; }
        [Category("Alpha")] public string Broken => throw new InvalidOperationException("There is no level.");
        [Category("DEV"), Sort(5), NumberRange(0, 5), Increment(2)] public int Lives { get; set; }

        [Category("DEV")] public void Last() { }
        [Category("DEV"), Sort(1), DisplayName("First")] public void Begin() { }
        public void NeedsSomething(int something) { }
    }
}
