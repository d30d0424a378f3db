using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The calendar, on Tuesday, 10 February 2026.</summary>
public sealed class CalendarTests : IDisposable
{
    static readonly string[] s_features = ["monthly_event_meta_data", "monthly_levels_loader_url"];

    readonly TestFolder m_folder = new();
    readonly ManualClock m_clock = new(new DateTimeOffset(2026, 2, 10, 12, 0, 0, TimeSpan.Zero));
    PlayedGame m_game;

    public CalendarTests() => (m_game = new(m_folder.Path, clock: m_clock, features: s_features)).WaitForMenu();

    static MonthlyEventPopupWidget Card => PlayedGame.Find<MonthlyEventPopupWidget>()!;
    static MonthlyCalendarController Calendar => PlayedGame.Find<MonthlyCalendarController>()!;
    static MonthlyCalendarBundleWidget Month => Calendar.m_bundleWidget;

    /// <summary>A letter for each tile: None, Available, Selected, Blocked or Revealed.</summary>
    static string Tiles => string.Concat(Month.CurrentMonthlyCellsView.Select(cell => cell.CalendarCellType.ToString()[0]));

    public void Dispose()
    {
        var errors = m_game.Errors;
        m_game.Dispose();
        m_folder.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void The_card_is_locked_until_six_levels_are_solved_and_then_opens_once()
    {
        Restart(solved: 4);
        m_game.Tap(Card.Node);
        m_game.Wait(1);
        Assert.Equal(("menu", "Opens after 2 more levels"), (m_game.ScreenName, Card.m_lockedText.RawText.ToString()));

        Restart(solved: 5);
        m_game.StartLevel();
        m_game.SolveLevel();
        m_game.GoOn();
        Assert.True(Card.m_lockedRoot.ActiveSelf && Card.m_unlockedRoot.ActiveSelf);
        m_game.Wait(2);
        Assert.Equal((false, "February 10", "0 of 28 solved this month"), (Card.m_lockedRoot.ActiveSelf, Card.m_dateText.RawText.ToString(), Card.m_progressText.RawText.ToString()));

        Restart();
        Assert.False(Card.m_lockedRoot.ActiveSelf);
    }

    [Fact]
    public void Today_is_solved_with_the_keys_alone_stays_solved_and_leaves_the_campaign_where_it_was()
    {
        Open();
        Assert.Equal("AAAAAAAAASBBBBBBBBBBBBBBBBBBNNNNNNN", Tiles);

        m_game.Press(Key.Return);
        m_game.WaitForScreen("level");
        Assert.Equal("2026_02_10", LevelDataProvider.CurrentData!.GetLevelId());
        while (!m_game.Field.IsFieldCompleted()) m_game.PressRightLetter();
        m_game.WaitForScreen("won");
        m_game.Press(Key.Return);
        WaitForMonth();
        Assert.Equal("SAAAAAAAARBBBBBBBBBBBBBBBBBBNNNNNNN", Tiles);

        m_game.Press(Key.Escape);
        m_game.WaitForMenu();
        m_game.StartLevel();
        m_game.SolveLevel();
        m_game.GoOn();
        Restart();
        Assert.Equal("1 of 28 solved this month", Card.m_progressText.RawText.ToString());
        Assert.Equal(8, m_game.Container.Resolve<Game.App.ICompletedLevelsCountProvider>().GetCompletedLevelsCount());
    }

    [Fact]
    public void A_missed_day_of_another_month_takes_one_video_and_is_found_again_as_it_was_left()
    {
        Open();
        m_game.Tap(Calendar.m_headerWidget.m_previousButton.Node);
        m_game.Tap(Calendar.m_downloadWidget.m_downloadButton.Node);
        WaitForMonth();
        m_game.Tap(Day(20).m_button.Node);
        m_game.Tap(Month.m_rewardedButton.Node);
        m_game.WaitForScreen("level");
        for (var i = 0; i < 5; i++) m_game.TapRightLetter();
        m_game.Wait(1);
        var board = m_game.BoardText;

        m_game.Press(Key.Escape);
        WaitForMonth();
        m_game.Tap(Day(20).m_button.Node);
        Assert.Equal((new DateTime(2026, 1, 1), "Continue"), (Calendar.ShownMonth, Month.m_playButton.m_button.m_buttonText!.RawText.ToString()));
        Assert.InRange(Day(20).LevelProgress, 0.01f, 0.5f);
        m_game.Tap(Month.m_playButton.Node);
        m_game.WaitForScreen("level");
        Assert.Equal(board, m_game.BoardText);
    }

    [Fact]
    public void A_lost_day_begins_anew_and_counts_its_attempts()
    {
        Open();
        m_game.Tap(Month.m_playButton.Node);
        m_game.WaitForScreen("level");
        m_game.LoseLevel();
        m_game.StartAgain();

        Assert.Equal(("2026_02_10", 2), (LevelDataProvider.CurrentData!.GetLevelId(), m_game.Container.Resolve<MonthlyLevelBundleProvider>().GetAttemptsCount()));
    }

    [Fact]
    public void The_last_day_uncovers_the_whole_picture()
    {
        m_clock.UtcNow = new(2026, 5, 31, 12, 0, 0, TimeSpan.Zero);
        Restart(solved: 6);
        for (var day = 1; day <= 30; day++) m_game.Container.Resolve<SaveLevelsController>().SaveCompletedLevel($"2026_05_{day:d2}");
        Open();
        Assert.Equal($"NNNNN{new string('R', 30)}SNNNNNN", Tiles);

        m_game.Tap(Month.m_playButton.Node);
        m_game.WaitForScreen("level");
        m_game.SolveLevel();
        m_game.Press(Key.Return);
        WaitForMonth();
        m_game.Wait(3);

        Assert.All(Month.CurrentMonthlyCellsView, cell => Assert.Equal(0, cell.m_canvasGroup.Alpha));
        Assert.Equal((1, 1), (Month.m_picture.Power, Month.m_descriptionText.Color.A));
        Assert.True(m_game.Container.Resolve<SaveLevelsController>().IsBundleCompleted("2026_05"));
        m_game.Press(Key.Return);
        m_game.WaitForMenu();
    }

    [Fact]
    public void A_month_that_cannot_be_fetched_says_so_and_can_be_asked_for_again()
    {
        Open();
        m_game.Server.IsOnline = false;
        m_game.Tap(Calendar.m_headerWidget.m_previousButton.Node);
        m_game.Tap(Calendar.m_downloadWidget.m_downloadButton.Node);
        m_game.WaitUntil(() => PlayedGame.Find<ErrorConnectionPopupPanel>() is not null, "for the bad news");
        m_game.Wait(1);
        m_game.Press(Key.Escape);

        m_game.Server.IsOnline = true;
        m_game.Tap(Calendar.m_downloadWidget.m_downloadButton.Node);
        WaitForMonth();
        Assert.Equal("The frozen river", Calendar.m_headerWidget.m_bundleText.RawText.ToString());
    }

    [Theory]
    [InlineData("2027_2", 28)]
    [InlineData("2028_2", 29)]
    [InlineData("2061_12", 31)]
    [InlineData("2026_13", 0)]
    public void Every_year_has_its_months(string fileKey, int days)
    {
        var request = m_game.Container.Resolve<MonthlyRemoteLevelsLoader>().RequestBundle(fileKey, "manual");
        m_game.WaitUntil(() => request.IsCompleted, "for the month");

        var levels = m_game.Container.Resolve<MonthlyLevelBundleProvider>().GetBundle(fileKey)?.Levels ?? [];
        Assert.Equal(days, levels.Where(level => level.Id.StartsWith(fileKey[..4], StringComparison.Ordinal)).DistinctBy(level => level.Id).Count());
    }

    static MonthlyCellView Day(int number) => Month.CurrentMonthlyCellsView.Single(cell => cell.LevelData is not null && cell.DayNumber == number);

    void Open()
    {
        Restart(solved: 6);
        m_game.Wait(2);
        m_game.Tap(Card.Node);
        WaitForMonth();
    }

    void WaitForMonth()
    {
        m_game.WaitUntil(() => PlayedGame.Find<MonthlyCalendarBundleWidget>() is not null, "for the month");
        m_game.Wait(2);
    }

    /// <param name="solved">Levels of the campaign.</param>
    void Restart(int? solved = null)
    {
        var campaign = m_game.Container.Resolve<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = solved ?? campaign.Data.CurrentLevelIndex.Value;
        campaign.Save();
        m_game.Host.Quit();
        m_game.Host.Run();
        Assert.Empty(m_game.Errors);
        m_game.Dispose();
        (m_game = new(m_folder.Path, clock: m_clock, features: s_features)).WaitForMenu();
    }
}
