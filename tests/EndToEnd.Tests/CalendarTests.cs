using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class CalendarTests() : FeatureTests("monthly_event_meta_data", "monthly_levels_loader_url")
{
    static MonthlyEventPopupWidget Card => PlayedGame.Find<MonthlyEventPopupWidget>()!;
    static MonthlyCalendarController Calendar => PlayedGame.Find<MonthlyCalendarController>()!;
    static MonthlyCalendarBundleWidget Month => Calendar.m_bundleWidget;

    /// <summary>A letter for each day: Available, Selected, Blocked or Revealed. The tiles around the month have none.</summary>
    static string Tiles => string.Concat(Month.CurrentMonthlyCellsView.Select(cell => cell.CalendarCellType.ToString()[0])).Trim('N');

    [Fact]
    public void The_card_is_locked_until_six_levels_are_solved_and_then_opens_once()
    {
        Restart(solved: 4);
        Played.Tap(Card.Node);
        Played.Wait(1);
        Assert.Equal(("menu", "Opens after 2 more levels"), (Played.ScreenName, Read(Card.m_lockedText)));

        Restart(solved: 5);
        SolveCampaignLevel();
        Assert.True(Shows("Locked") && Shows("Open"));
        Played.Wait(2);
        Assert.Equal((false, "February 10", "0 of 28 solved this month"), (Shows("Locked"), Read(Card.m_dateText), Read(Card.m_progressText)));

        Restart();
        Assert.False(Shows("Locked"));

        static bool Shows(string part) => Card.Node.FindName(part)!.ActiveSelf;
    }

    [Fact]
    public void Today_is_solved_with_the_keys_alone_stays_solved_and_leaves_the_campaign_where_it_was()
    {
        Open();
        Assert.Equal("AAAAAAAAASBBBBBBBBBBBBBBBBBB", Tiles);

        Played.Press(Key.Return);
        Played.WaitForScreen("level");
        Assert.Equal("2026_02_10", LevelDataProvider.CurrentData!.GetLevelId());
        while (!Played.Field.IsFieldCompleted()) Played.PressRightLetter();
        Played.WaitForScreen("won");
        Played.Press(Key.Return);
        WaitForMonth();
        Assert.Equal("SAAAAAAAARBBBBBBBBBBBBBBBBBB", Tiles);

        Played.Press(Key.Escape);
        Played.WaitForMenu();
        SolveCampaignLevel();
        Restart();
        Assert.Equal(("1 of 28 solved this month", true), (Read(Card.m_progressText), Card.m_solvedMark.ActiveInHierarchy));
        Assert.Equal(8, Get<Game.App.ICompletedLevelsCountProvider>().GetCompletedLevelsCount());
    }

    [Fact]
    public void Midnight_opens_the_next_day_of_a_calendar_that_is_open()
    {
        Open();
        Clock.Advance(TimeSpan.FromHours(13));
        Played.Wait(1);
        Assert.Equal("AAAAAAAAAASBBBBBBBBBBBBBBBBB", Tiles);

        // So does a clock that is set right.
        Clock.UtcNow -= TimeSpan.FromDays(1);
        Played.Wait(1);
        Assert.Equal("AAAAAAAAASBBBBBBBBBBBBBBBBBB", Tiles);
        Clock.Advance(TimeSpan.FromDays(1));

        // Who looks at another month goes on looking at it.
        Played.Tap(Calendar.m_headerWidget.m_previousButton.Node);
        Clock.Advance(TimeSpan.FromDays(1));
        Played.Wait(1);
        Assert.Equal(1, Calendar.ShownMonth.Month);
        Played.Tap(Calendar.m_headerWidget.m_nextButton.Node);
        Assert.Equal("AAAAAAAAAAASBBBBBBBBBBBBBBBB", Tiles);
    }

    [Fact]
    public void A_missed_day_of_another_month_takes_one_video_and_is_found_again_as_it_was_left()
    {
        Open();
        Played.Tap(Calendar.m_headerWidget.m_previousButton.Node);
        Played.Tap(Calendar.m_downloadWidget.m_downloadButton.Node);
        WaitForMonth();
        Played.Tap(Day(20).m_button.Node);
        // Enter only shows what would take a video, and does not leave the month for it.
        Played.Press(Key.Return);
        Played.Wait(1);
        Assert.Same(Month.m_rewardedButton.Node, EventSystem.Current!.SelectedNode);
        Played.Press(Key.Return);
        Played.WaitForScreen("level");
        // January has pictures in place of numbers.
        Assert.All(Played.Field.GetCellControllers().Where(cell => !cell.Data.IsPunctuation), cell => Assert.NotNull(cell.CipherController.Source as Image));
        for (var i = 0; i < 5; i++) Played.TapRightLetter();
        Played.Wait(1);
        var board = Played.BoardText;

        Played.Press(Key.Escape);
        WaitForMonth();
        Played.Tap(Day(20).m_button.Node);
        Assert.Equal((new DateTime(2026, 1, 1), Terms.Translate("Continue")), (Calendar.ShownMonth, Month.m_playButton.m_button.m_buttonText!.RawText.ToString()));
        Assert.InRange(Day(20).LevelProgress, 0.01f, 0.99f);
        Played.Tap(Month.m_playButton.Node);
        Played.WaitForScreen("level");
        Assert.Equal(board, Played.BoardText);
    }

    [Fact]
    public void A_day_that_was_begun_is_finished_after_its_midnight_without_a_video()
    {
        Open();
        Played.Tap(Month.m_playButton.Node);
        Played.WaitForScreen("level");
        Played.TapRightLetter();
        Clock.Advance(TimeSpan.FromHours(13));
        Played.Press(Key.Escape);
        WaitForMonth();
        Played.Tap(Day(10).m_button.Node);
        Assert.Equal((true, Terms.Translate("Continue")), (Month.m_playButton.Node.ActiveSelf, Month.m_playButton.m_button.m_buttonText!.RawText.ToString()));
        Played.Tap(Day(9).m_button.Node);
        Assert.True(Month.m_rewardedButton.Node.ActiveSelf);
    }

    [Fact]
    public void The_missed_day_that_the_menu_names_is_the_one_that_is_chosen()
    {
        foreach (var day in (int[])[7, 9, 10]) Get<SaveLevelsController>().SaveCompletedLevel($"2026_02_{day:d2}");
        Restart(solved: 6);
        Played.Wait(2);
        var missed = Played.Container.Create<QuoteOfAMissedDay>();
        Assert.Equal("February 8", PlayedGame.Read(missed.FindQuote()!));
        missed.Open();
        WaitForMonth();
        Assert.Equal("AAAAAARSRRBBBBBBBBBBBBBBBBBB", Tiles);
    }

    [Fact]
    public void Hasty_Enters_at_the_result_of_a_day_begin_none_that_was_missed()
    {
        Open();
        Played.Tap(Month.m_playButton.Node);
        Played.WaitForScreen("level");
        Played.SolveLevel();
        for (var (press, after) = (0, 0); press < 100 && after < 6; press++)
        {
            Played.Press(Key.Return);
            Played.Wait(0.1);
            if (PlayedGame.Find<MonthlyCalendarBundleWidget>() is not null) after++;
        }
        Played.Wait(3);
        Assert.True(PlayedGame.Find<MonthlyCalendarBundleWidget>()?.m_rewardedButton.Node.ActiveInHierarchy, Played.ScreenName);
    }

    [Fact]
    public void A_lost_day_begins_anew_and_counts_its_attempts()
    {
        Open();
        Played.Tap(Month.m_playButton.Node);
        Played.WaitForScreen("level");
        Played.LoseLevel();
        Played.StartAgain();

        Assert.Equal(("2026_02_10", 2), (LevelDataProvider.CurrentData!.GetLevelId(), Get<MonthlyLevelBundleProvider>().GetAttemptsCount()));
    }

    [Fact]
    public void The_last_day_uncovers_the_whole_picture()
    {
        Clock.UtcNow = new(2026, 5, 31, 12, 0, 0, TimeSpan.Zero);
        Restart(solved: 6);
        for (var day = 1; day <= 30; day++) Get<SaveLevelsController>().SaveCompletedLevel($"2026_05_{day:d2}");
        Open();
        Assert.Equal($"{new string('R', 30)}S", Tiles);
        Assert.StartsWith("Each quote uncovers a piece", PlayedGame.Read(Month.m_descriptionText));

        Played.Tap(Month.m_playButton.Node);
        Played.WaitForScreen("level");
        Played.SolveLevel();
        Played.Press(Key.Return);
        WaitForMonth();
        Played.Wait(3);

        Assert.All(Month.CurrentMonthlyCellsView, cell => Assert.Equal(0, cell.m_canvasGroup.Alpha));
        Assert.Equal((1, 1), (Month.m_picture.Power, Month.m_descriptionText.Color.A));
        Assert.StartsWith("The swing is for the children.", PlayedGame.Read(Month.m_descriptionText));
        Assert.True(Get<SaveLevelsController>().IsBundleCompleted("2026_05"));
        Played.Press(Key.Return);
        Played.WaitForMenu();
    }

    [Fact]
    public void A_month_that_cannot_be_fetched_says_so_and_can_be_asked_for_again()
    {
        Open();
        Played.Server.IsOnline = false;
        // The pages can be turned by hand, but not past the present one.
        Played.Drag(Day(9).Node, new(-400, 0));
        Assert.Equal(2, Calendar.ShownMonth.Month);
        Played.Drag(Day(9).Node, new(400, 0));
        Assert.Equal(1, Calendar.ShownMonth.Month);
        Played.Tap(Calendar.m_downloadWidget.m_downloadButton.Node);
        Played.WaitUntil(() => PlayedGame.Find<ErrorConnectionPopupPanel>() is not null, "for the bad news");
        Played.Wait(1);
        Played.Press(Key.Escape);

        Played.Server.IsOnline = true;
        Played.Tap(Calendar.m_downloadWidget.m_downloadButton.Node);
        WaitForMonth();
        Assert.Equal("The frozen river", Read(Calendar.m_headerWidget.m_bundleText));
    }

    [Fact]
    public void The_collection_shows_how_far_each_month_is_and_opens_the_one_that_is_tapped()
    {
        Get<SaveLevelsController>().SaveCompletedLevel("2025_12_24");
        Restart(solved: 6);
        Played.Tap(PlayedGame.Find<FooterCollectionButtonWidget>()!.Node);
        Played.Wait(1);

        var tiles = PlayedGame.Find<MonthlyEventTabWidget>()!.Node.FindAllBelow<Button>().ConvertAll(button => button.Node);
        Assert.Equal(
            ["Halfway over, Not begun", "January, Not begun", "Lights in the square, 1/31"],
            tiles.Take(3).Select(tile => string.Join(", ", tile.FindAllBelow<GlyphoraBase>().Select(Read))));

        Played.Tap(tiles[2]);
        WaitForMonth();
        Assert.Equal((new DateTime(2025, 12, 1), CalendarCellType.Revealed), (Calendar.ShownMonth, Day(24).CalendarCellType));
        Played.Press(Key.Escape);
        Played.WaitFor<CollectionPanel>();
        Played.Wait(1);
        Assert.Equal("2025_12", EventSystem.Current!.SelectedNode?.Name);
        Played.Press(Key.Escape);
        Played.WaitForMenu();
    }

    [Theory]
    [InlineData("2027_2", 28)]
    [InlineData("2028_2", 29)]
    [InlineData("2061_12", 31)]
    [InlineData("2026_13", 0)]
    public void Every_year_has_its_months(string fileKey, int days)
    {
        var request = Get<MonthlyRemoteLevelsLoader>().RequestBundle(fileKey, "manual");
        Played.WaitUntil(() => request.IsCompleted, "for the month");

        var levels = Get<MonthlyLevelBundleProvider>().GetBundle(fileKey)?.Levels ?? [];
        Assert.Equal(days, levels.Where(level => level.Id.StartsWith(fileKey[..4], StringComparison.Ordinal)).DistinctBy(level => level.Id).Count());
        Assert.Equal(days > 0, Get<MonthlyRemoteLevelsLoader>().TryGetCachedBundle(fileKey, out _));
    }

    static MonthlyCellView Day(int number) => Month.CurrentMonthlyCellsView.Single(cell => cell.LevelData is not null && cell.DayNumber == number);

    void Open()
    {
        Restart(solved: 6);
        Played.Wait(2);
        Played.Tap(Card.Node);
        WaitForMonth();
    }

    void WaitForMonth()
    {
        Played.WaitUntil(() => PlayedGame.Find<MonthlyCalendarBundleWidget>() is not null, "for the month");
        Played.Wait(2);
    }
}
