using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Game.Board;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Duels;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The duel towers, as they are shipped.</summary>
public sealed class DuelTests() : DatedGameTests(
    "event_level_to_available", "event_schedule_data_duel_towers", "duel_towers_remote_data", "duel_towers_bot_settings",
    "duel_towers_content_loader_data", "addressables_catalog_data")
{
    const int Unlocked = 34;

    static DuelTowersEventPanel Towers => PlayedGame.Find<DuelTowersEventPanel>()!;
    DuelTowersEventController Duel => Get<DuelTowersEventController>();
    DuelTowersStorage Stored => Get<DuelTowersStorageModel>().Data;
    (int Tower, int Floor, int Won) Place => (Stored.ProgressData.CurrentBundleIndex, Stored.ProgressData.CurrentLevelIndex, Stored.CompletedLevelsCountInBundle);
    (int Player, int Bot) Score => (Duel.PlayerPointsCount.CurrentValue, Duel.BotPointsCount.CurrentValue);

    [Theory, InlineData(3, "tailor"), InlineData(5, "baker")]
    public void Every_floor_can_be_won_with_full_points_over_a_restart_and_the_chest_ends_the_run(int month, string firstOpponent)
    {
        Start(month, day: 21, Unlocked);
        Assert.NotNull(Played.WaitFor<DuelTowersEventEnterButtonWidget>().m_authorIconWidget.m_iconImage.Sprite);
        Enter();
        Assert.Equal((firstOpponent, 16), (Get<DuelTowersEventBundleProvider>().GetCurrentChapterName(), Running.Single().MaxCurrency));
        var (hints, sayings) = (Hints, new HashSet<string>());
        for (var floor = 0; floor < 16; floor++)
        {
            StartDuel();
            sayings.Add(LevelDataProvider.CurrentData!.GetCurrentLevelVariant()!.CurrentTextOriginal);
            var progress = Duel.GetCurrentPlayerProgress(LevelDataProvider.CurrentData.GetLevelId());
            Assert.All(Get<DuelTowersDataProvider>().GetBotSettingsList(), opponent => Assert.True(opponent.SpeedScalingSettings[0].InRange(progress)));
            Played.SolveBoard();
            Assert.Equal(Duel.MaxScore, Score.Player);
            Assert.True(LeaveResult().IsWin);
            if (floor != 3) continue;
            Restart();
            Enter();
            Assert.Equal((1, 1, 4), Place);
        }
        Assert.Equal(16, sayings.Count);

        // The chest waits, also for one who comes back after the last day.
        Clock.Advance(TimeSpan.FromDays(10));
        Restart();
        PressWhenReachable(Key.Escape, Played.WaitFor<DuelTowersEventPanel>().m_claimRewardButton);
        Assert.Equal((hints + 8, (0, 0, 0), 16), (Hints, Place, Stored.AllCompletedLevelsCount));
        Played.WaitForMenu();
        Assert.Empty(Running);
        Assert.Empty(Directory.GetFileSystemEntries(Path.Combine(Folders.Persistent, "remoteLevels", "DuelTowers")));
        Assert.Equal(Unlocked + 1, Get<EndlessStorageModel>().CurrentLevelNumber);
    }

    [Fact]
    public void A_solved_saying_is_seen_whole_above_the_outcome_also_in_large_letters()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        Get<FieldSizeController>().SelectFieldSize("x2");
        Stored.ProgressData.CurrentLevelIndex = 2;
        StartDuel();
        var cells = Played.Field.GetCellControllers();
        Assert.Contains(cells, cell => !cell.IsCellVisibleOnField());
        Played.SolveBoard();
        var outcome = Played.WaitFor<DuelTowersLevelCompletedWidget>();
        // Long enough to be read.
        Played.Wait(5);
        Assert.All(cells, cell => Assert.True(cell.IsCellVisibleOnField()));
        Assert.True(cells[^1].Rect.GetBounds().YMin > outcome.m_card.Rect!.GetBounds().YMax);
    }

    [Fact]
    public void An_opponent_who_is_left_alone_solves_it_all_and_the_same_floor_is_played_again()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        Get<DuelTowersStorageModel>().BotDebugSpeedMultiplier = 0.02f;
        StartDuel();
        var level = LevelDataProvider.CurrentData;
        Played.WaitUntil(() => Score.Bot == Duel.MaxScore, "for the opponent", seconds: 60);
        var overtaken = Played.WaitFor<DuelTowersOvertakenPanel>();
        // Typed before it could be seen.
        var cell = Played.Field.PrimarySelectedCell!;
        Played.PressRightLetter();
        PressWhenReachable(Key.Escape, overtaken.m_stayButton);
        Played.WaitUntil(() => cell.IsCompleted(), "for the letter");
        Played.SolveBoard();
        Assert.Equal((0, Duel.MaxScore), Score);
        Assert.False(LeaveResult().IsWin);

        var lives = Get<EnergyController>().CurrentEnergyCount;
        StartDuel();
        PressWhenReachable(Key.Return, Played.WaitFor<DuelTowersOvertakenPanel>().m_leaveButton);
        WaitForTowers();
        Assert.Equal(lives, Get<EnergyController>().CurrentEnergyCount);

        Get<DuelTowersStorageModel>().BotDebugSpeedMultiplier = 1;
        StartDuel();
        Assert.Equal((level, (0, 0, 0), (0, 0), 3), (LevelDataProvider.CurrentData, Place, Score, Stored.ProgressData.AttemptsCount));
        Assert.Contains('_', Played.BoardText);
    }

    [Fact]
    public void The_last_word_counts_before_it_is_told_who_has_won()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        Get<DuelTowersStorageModel>().BotDebugSpeedMultiplier = 1000;
        StartDuel();
        Played.Wait(2);
        Duel.AddBotPoints(Duel.MaxScore - 1);
        var ends = new List<LevelEnd>();
        Played.Container.Signals.Subscribe<LevelEndSignal>(signal => ends.Add(signal.End));
        Played.SolveBoard();
        Assert.Equal((Duel.MaxScore, Duel.MaxScore - 1), Score);
        Assert.Equal([LevelEnd.Won], ends);
        Assert.True(LeaveResult().IsWin);
    }

    [Fact]
    public void The_opponent_waits_for_questions_and_defeats_and_giving_up_costs_a_life()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        StartDuel();
        var (lives, moves) = (Get<EnergyController>().CurrentEnergyCount, 0);
        using var counting = Get<DuelTowersBotController>().OnMoveStartedCommand.Subscribe(_ => moves++);
        bool MovesWithin(int seconds)
        {
            var before = moves;
            Played.Wait(seconds);
            return moves > before;
        }

        Played.LoseLevel();
        Assert.False(MovesWithin(20));
        Played.Revive();
        Assert.Equal((5, 1), (Score.Player, Stored.ProgressData.RevivesCount));
        Assert.True(MovesWithin(20));

        Played.Press(Key.Escape);
        var question = Played.WaitFor<DuelTowersLevelExitPopupPanel>();
        Played.Host.SetFocused(false);
        Played.Host.SetFocused(true);
        Assert.False(MovesWithin(20));
        PressWhenReachable(Key.Escape, question.m_cancelButton);
        Assert.True(MovesWithin(20));

        // Hints that were bought cover the board until they have landed.
        for (var pack = 0; pack < 10; pack++) Get<RewardGiver>().Give([new() { RewardType = RewardType.Hint, Value = 1 }]);
        Assert.False(MovesWithin(20));
        Played.WaitForScreen("level");
        Assert.True(MovesWithin(20));

        Duel.AddBotPoints(7);
        Played.Container.Signals.Fire(new FieldSizeChangedSignal());
        Played.Wait(2);
        Assert.True(Score.Bot >= 7);

        Played.Press(Key.Escape);
        GiveUp();
        Assert.Equal((lives - 1, (0, 0)), (Get<EnergyController>().CurrentEnergyCount, Score));
        Assert.False(MovesWithin(20));
    }

    [Fact]
    public void The_opponent_waits_also_for_who_is_gone_or_asked_while_the_duel_is_still_being_presented()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        Played.Tap(Towers.m_duelTowersEventModeWidget.Node);
        Played.Host.SetFocused(false);
        Played.Wait(60);
        Assert.Equal((0, 0), Score);
        Played.Host.SetFocused(true);
        Played.WaitUntil(() => Score.Bot > 0, "for the opponent", seconds: 120);
        Played.Press(Key.Escape);
        GiveUp();

        var presentation = new Question();
        Get<IGamePanelActivationElementsContainer>().RegisterElement(presentation);
        StartDuel();
        Played.Press(Key.Escape);
        Played.WaitFor<DuelTowersLevelExitPopupPanel>();
        presentation.Answer.SetResult();
        Played.Wait(60);
        Assert.Equal((0, 0), Score);
        GiveUp();

        presentation.Answer = new();
        StartDuel();
        Played.Press(Key.Escape);
        GiveUp();
        presentation.Answer.SetResult();
        Played.Wait(60);
        Assert.Equal(0, Get<DuelTowersBotController>().PointsCount);
    }

    [Fact]
    public void What_comes_up_at_a_result_is_answered_before_the_way_back_to_the_towers()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        var question = new Question();
        Get<IWinPanelElementsContainer>().RegisterElement(question);
        StartDuel();
        Played.SolveBoard();
        PressWhenReachable(Key.Return, Played.WaitFor<DuelTowersWinPanel>().m_nextButton);
        Played.Wait(2);
        Assert.Equal((1, true), (question.Count, IsThere<DuelTowersWinPanel>()));
        question.Answer.SetResult();
        WaitForTowers();
        Assert.Equal(1, question.Count);
    }

    [Theory]
    [InlineData("playing", 1, 0), InlineData("elsewhere", 1, 0), InlineData("lost, and back from elsewhere", 1, 0), InlineData("solved", 0, 1)]
    [InlineData("lost, with the gift of endless lives", 0, 0)]
    public void A_duel_is_settled_when_the_window_closes(string state, int livesLost, int duelsWon)
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        StartDuel();
        var lives = Get<EnergyController>().CurrentEnergyCount;
        Played.TapRightLetter();
        if (state == "solved") Played.SolveBoard();
        if (state.Contains("lost")) Played.LoseLevel();
        if (state.Contains("gift"))
        {
            Get<GameBoosterCore>().AddBooster("infinite_lives", BoosterGivers.Session);
            Get<GameBoosterCore>().ActivateBoosters(EBoosterCategory.Global);
        }
        if (state.Contains("elsewhere")) Played.Host.SetFocused(false);
        if (state.Contains("back")) Played.Host.SetFocused(true);
        Restart();
        Assert.Equal((lives - livesLost, duelsWon), (Get<EnergyController>().CurrentEnergyCount, Stored.CompletedLevelsCountInBundle));
    }

    [Fact]
    public void To_close_the_window_asks_as_any_way_out_of_a_duel_does()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        StartDuel();
        Played.Host.Close();
        var question = Played.WaitFor<DuelTowersLevelExitPopupPanel>();
        Played.Wait(1);
        Assert.False(Played.Host.IsQuitting);
        Played.Tap(question.m_confirmButton.Node);
        Assert.True(Played.Host.IsQuitting);
    }

    [Fact]
    public void A_run_that_ends_in_a_duel_says_so_afterwards_and_the_next_begins_at_the_foot()
    {
        Start(month: 3, day: 25, Unlocked);
        Enter();
        StartDuel();
        Clock.Advance(TimeSpan.FromDays(3));
        Played.SolveBoard();
        PressWhenReachable(Key.Return, Played.WaitFor<DuelTowersWinPanel>().m_nextButton);
        Assert.StartsWith("You won 1 of ", PlayedGame.Read(Played.WaitFor<DuelTowersFinishEventPanel>().m_reachedText!));
        CloseAll();
        Assert.Empty(Running);

        Clock.UtcNow = new(2026, 5, 20, 12, 0, 0, TimeSpan.Zero);
        Restart();
        Enter();
        Assert.Equal(((0, 0, 0), "baker"), (Place, Get<DuelTowersEventBundleProvider>().GetCurrentChapterName()));
    }

    [Fact]
    public void A_run_waits_for_its_level_and_for_its_content_and_can_be_ended_quietly()
    {
        Start(month: 3, day: 21, Unlocked - 1);
        Played.Wait(15);
        Assert.Empty(Running);

        Get<DuelTowersContentLoader>().ReleaseAllAssets(releaseAddressableContent: true);
        SetSolved(Unlocked);
        var isDown = true;
        var catalog = File.ReadAllBytes(Path.Combine(Folders.Content, "server/catalogs/duels/catalog.json"));
        Restart(server => server.Answer("catalogs/duels/catalog.json",
            _ => isDown ? new(System.Net.HttpStatusCode.ServiceUnavailable) : new() { Content = new ByteArrayContent(catalog) }));
        Played.Wait(15);
        Assert.Empty(Running);
        isDown = false;
        Enter();
        CloseAll();

        Get<DuelTowersRemoteConfig>().ForceFinishEventData = new() { ForceFinish = true, QuietFinish = true };
        Get<EventFinishProcessor>().TryFinishEvent();
        Played.Wait(2);
        Assert.Equal((0, "", "menu"), (Running.Count, Stored.CurrentEventId, Played.ScreenName));
    }

    [Fact]
    public void The_towers_can_be_left_to_play_themselves()
    {
        Start(month: 3, day: 21, Unlocked);
        Enter();
        var levels = new Container(Played.Container);
        levels.Bind<AutoTestFactory>();
        var run = new LevelModeTestBehaviourFactory(levels).CreateTestBehaviour(ELevelMode.DuelTowers)!;

        run.StartTest();
        Played.WaitUntil(() => Place == (0, 2, 2), "for two wins", seconds: 150);
        run.DeInitialize();
    }

    /// <summary>By the announcement if there is one, else by the button in the menu.</summary>
    void Enter()
    {
        var button = Played.WaitFor<DuelTowersEventEnterButtonWidget>();
        Played.Wait(2);
        if (PlayedGame.Find<DuelTowersStartNotificationPanel>() is { } announcement) PressWhenReachable(Key.Return, announcement.m_goButton);
        else Played.Tap(button.Node);
        Played.WaitFor<DuelTowersEventPanel>();
        Played.Wait(2);
        if (PlayedGame.Find<DuelTowersEventInfoPanel>() is { } rules) PressWhenReachable(Key.Return, rules.m_closeButton);
        WaitForTowers();
    }

    void StartDuel()
    {
        Played.Tap(Towers.m_duelTowersEventModeWidget.Node);
        Played.WaitForScreen("level");
    }

    DuelTowersWinPanel LeaveResult()
    {
        var result = Played.WaitFor<DuelTowersWinPanel>();
        PressWhenReachable(Key.Return, result.m_nextButton);
        // Many press twice.
        Played.Wait(0.3);
        Played.Press(Key.Return);
        Played.Wait(1);
        Assert.False(IsThere<DuelTowersGamePanel>());
        WaitForTowers();
        return result;
    }

    void GiveUp()
    {
        var question = Played.WaitFor<DuelTowersLevelExitPopupPanel>();
        var (lives, isPriced) = (Get<EnergyController>().CurrentEnergyCount, PlayedGame.Read(question.m_messageText).Contains("costs a life"));
        Played.Tap(question.m_confirmButton.Node);
        WaitForTowers();
        Assert.Equal(isPriced ? lives - 1 : lives, Get<EnergyController>().CurrentEnergyCount);
    }

    void WaitForTowers() => Played.WaitUntil(() => PlayedGame.Find<DuelTowersEventPanel>() is { IsAtRest: true }, "for the towers");

    sealed class Question : IWinPanelElement, IGamePanelActivationElement
    {
        public int Count { get; private set; }
        public TaskCompletionSource Answer { get; set; } = new();
        public int Order => 0;
        public int ActivationOrder => 0;

        public bool CanShow() => true;
        public bool CanShow(GamePanelActivationData data) => true;
        public Task ShowElement(GamePanelActivationData data) => ShowElement();

        public Task ShowElement()
        {
            Count++;
            return Answer.Task;
        }
    }
}
