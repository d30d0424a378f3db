using Zarnock.Engine.Input;
using Zarnock.Game.Analytics;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Levels that are lost by mistakes, and each way on from there.</summary>
public sealed class DefeatTests
{
    [Fact]
    public void A_lost_level_goes_on_begins_anew_or_is_left()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        // The first levels allow any number of mistakes.
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 9;
        var lives = game.Container.Resolve<EnergyController>();
        game.StartLevel();
        game.TapRightLetter();
        var played = game.BoardText;

        game.Tap(Lose(game).m_rewardButton.Node);
        game.WaitUntil(() => PlayedGame.Find<OutOfMistakesPopupPanel>() is null, "for the level to go on");
        Assert.Equal(played, game.BoardText);
        Assert.Equal(1, PlayedGame.Find<FieldCounterController>()!.CurrentCount);
        Assert.Equal(lives.MaxEnergyCount, lives.CurrentEnergyCount);

        game.Tap(Lose(game).m_noThanksButton.Node);
        game.WaitUntil(() => PlayedGame.Find<OutOfMistakesPopupPanel>() is null && game.ScreenName == "level", "for the level to begin anew");
        game.Wait(1);
        Assert.Equal([1], game.Container.Resolve<PreLevelBoosterStorageModel>().Data.LevelRestartsCountDictionary.Values);
        Assert.NotEqual(played, game.BoardText);
        Assert.Equal(lives.MaxEnergyCount - 1, lives.CurrentEnergyCount);

        // Escape and Enter are hit without a thought: at first they only show what they would do.
        var question = Lose(game);
        foreach (var (key, button) in ((Key, UIButtonWidget)[])[(Key.Return, question.m_rewardButton), (Key.Escape, question.m_menuButton)])
        {
            game.Wait(1);
            game.Press(key);
            Assert.Equal((button.Node, lives.MaxEnergyCount - 1), (EventSystem.Current!.SelectedNode, lives.CurrentEnergyCount));
        }
        game.Press(Key.Escape);
        game.WaitForMenu();
        Assert.Equal(lives.MaxEnergyCount - 2, lives.CurrentEnergyCount);
        game.StartLevel();
        Assert.Empty(game.Errors);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void No_reflex_throws_away_the_letters_of_a_lost_level_that_costs_no_life(bool isEndless)
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(20, folder.Path);
        if (isEndless)
        {
            game.Container.Resolve<GameBoosterCore>().AddBooster("infinite_lives", BoosterGivers.Session);
            game.Container.Resolve<GameBoosterCore>().ActivateBoosters(EBoosterCategory.Global);
        }
        game.StartLevel();
        if (!isEndless) game.Container.Resolve<EnergyController>().RemoveLife(5, updateView: true);
        var question = Lose(game);
        foreach (var (key, button) in ((Key, UIButtonWidget)[])[(Key.Return, question.m_rewardButton), (Key.Escape, question.m_menuButton)])
        {
            game.Wait(1);
            game.Press(key);
            Assert.Equal(button.Node, EventSystem.Current!.SelectedNode);
        }
    }

    /// <param name="popups">The offers that may follow a defeat in place of the single popup.</param>
    [Theory, InlineData(false, false), InlineData(false, true), InlineData(true, false)]
    public void Who_closes_the_game_instead_of_answering_is_asked_again(bool popups, bool isKilled)
    {
        using var folder = new TestFolder();
        string[] features = popups ? ["new_revive_remote_data"] : [];
        string played;
        using (var game = PlayedGame.AtLevel(11, folder.Path, features: features))
        {
            Prepare(game);
            game.StartLevel();
            game.TapRightLetter();
            played = game.BoardText;
            game.LoseLevel();
            game.Wait(1);
            if (!isKilled)
            {
                game.Quit();
            }
        }
        for (var start = 0; start < 2; start++)
        {
            using var game = new PlayedGame(folder.Path, features: features);
            var lives = game.Container.Resolve<EnergyController>();
            game.WaitForMenu();
            Prepare(game);
            Assert.Equal(5, lives.CurrentEnergyCount);
            game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
            game.WaitForScreen("lost");
            Assert.Equal(played, game.BoardText);
            // What would be restored stands out from the dark.
            Assert.Equal(PlayedGame.Find<FieldCounterController>()!.Node.FindBelow<BaseFieldCounter>()!.GetReviveMaskData().MaskRect!.GetBounds(null),
                (PlayedGame.Find<ReviveFadePanel>()?.m_maskRoot ?? PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_maskRoot)!.GetBounds(null));
            Assert.Equal([1], game.Container.Resolve<PreLevelBoosterStorageModel>().Data.LevelRestartsCountDictionary.Values);
            if (start == 0) continue;
            game.Revive();
            Assert.Equal((played, 5, 1), (game.BoardText, lives.CurrentEnergyCount, PlayedGame.Find<FieldCounterController>()!.CurrentCount));
            game.SolveLevel();
            game.GoOn();
            Assert.Empty(game.Errors);
        }

        // Who gives the level up loses its letters, too.
        void Prepare(PlayedGame game)
        {
            game.Container.Resolve<ReviveRemoteConfig>().ReviveRemoteData.NewReviveEnabled = popups;
            game.Container.Resolve<RemoveLetterAfterRestartRemoteConfig>().RemoteData = new() { IsEnabled = true, AvailableLevelModes = [ELevelMode.Endless] };
        }
    }

    [Fact]
    public void The_one_question_after_a_defeat_waits_for_its_answer()
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(60, folder.Path, features: PlayedGame.AllFeatures);
        game.StartLevel();
        game.TapRightLetter();
        var played = game.BoardText;
        game.LoseLevel();
        game.Wait(10);
        game.Revive();
        Assert.Equal((played, 5), (game.BoardText, game.Container.Resolve<EnergyController>().CurrentEnergyCount));
    }

    /// <param name="lives">None are left to who began the level while they were endless.</param>
    [Theory, InlineData(1), InlineData(0)]
    public void A_new_start_that_is_refused_leaves_the_lives_the_stage_and_the_run_of_wins(int lives)
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(38, folder.Path);
        game.StartLevel();
        game.SolveBoard();
        game.WaitForScreen("level");
        game.Container.Resolve<StatisticsStorageModel>().Data.Statistics.WinStreak = 7;
        game.Container.Resolve<EnergyController>().RemoveLife(5 - lives, updateView: true);
        game.Tap(Lose(game).m_noThanksButton.Node);
        WaitForOffer(game);
        game.Wait(0.5);
        game.Press(Key.Escape);
        game.Wait(1);
        game.Revive();
        Assert.Equal((lives, 1, 7), (game.Container.Resolve<EnergyController>().CurrentEnergyCount,
            LevelDataProvider.CurrentData!.GetCurrentLevelVariant()!.CurrentSubLevelIndex, game.Container.Resolve<StatisticsStorageModel>().Data.Statistics.WinStreak));
        game.SolveBoard();
        game.WaitForScreen("won");
    }

    [Fact]
    public void A_lost_level_leads_back_to_the_menu_when_the_one_in_its_place_cannot_be_fetched()
    {
        using var folder = new TestFolder();
        // The last of its bundle.
        using var game = PlayedGame.AtLevel(110, folder.Path);
        var rules = game.Container.Resolve<ChangeLevelOnDefeatRemoteConfig>().ChangeLevelOnDefeatData;
        (rules.IsEnabled, rules.LevelToAvailable) = (true, 101);
        game.Server.IsOnline = false;
        game.StartLevel();
        game.LoseLevel();
        game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_noThanksButton.Node);
        game.WaitUntil(() => PlayedGame.Find<NoEndlessLevelsRootWidget>()?.m_refreshButtonWidget.m_targetButton.IsWithinReach() == true, "for the menu");

        game.Server.IsOnline = true;
        game.WaitForMenu();
        game.StartLevel();
        Assert.Equal(110, game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelPointer.Value);
    }

    [Fact]
    public void The_reports_of_a_lost_level_and_of_the_life_that_it_costs_tell_of_its_mistakes()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 9;
        game.StartLevel();
        var writer = game.Container.Resolve<IAnalyticsLogWriter>();
        writer.StartWrite();
        var file = writer.CurrentLogFilePath;
        game.LoseLevel();
        game.StartAgain();
        writer.StopWrite();

        var reports = File.ReadLines(file).Where(static line => line.Contains("\"game_result_screen\"") || line.Contains("\"game_spend_item\"")).ToArray();
        // One of each, for both services.
        Assert.Equal(4, reports.Length);
        Assert.All(reports, static report => Assert.Contains("""{"Name":"mistakes_count","Value":3,""", report));
    }

    [Fact]
    public void Without_lives_a_level_waits_until_some_are_bought()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, features: ["purchase_module_items_data"]);
        game.WaitForMenu();
        var lives = game.Container.Resolve<EnergyController>();
        lives.RemoveLife(5, updateView: true);

        game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        WaitForOffer(game);
        game.Wait(0.5);
        game.Press(Key.Escape);
        game.WaitForMenu();

        game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        var offer = WaitForOffer(game);
        game.Wait(0.5);
        game.Tap(offer.Node.FindBelow<RewardedPurchaseButtonWidget>()!.Node);
        game.WaitUntil(() => game.ScreenName == "level", "for the level to begin");
        Assert.Equal(5, lives.CurrentEnergyCount);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void With_the_last_life_the_question_about_new_ones_takes_the_place_of_the_one_about_the_lost_level()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, features: ["purchase_module_items_data"]);
        game.WaitForMenu();
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 9;
        game.StartLevel();
        game.Container.Resolve<EnergyController>().RemoveLife(4, updateView: true);
        var question = Lose(game);
        game.Wait(1);
        game.Tap(question.m_noThanksButton.Node);
        WaitForOffer(game);
        game.Wait(1);
        Assert.Equal(0, question.m_whole.Alpha);
        game.Press(Key.Escape);
        game.WaitUntil(() => question.m_whole.Alpha == 1, "for the question about the lost level");
        Assert.Empty(game.Errors);
    }

    /// <summary>Many do, as the offer says when the next life comes.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_closes_the_game_at_the_question_about_new_lives_keeps_the_last_one(bool isKilled)
    {
        using var folder = new TestFolder();
        using (var game = PlayedGame.AtLevel(11, folder.Path, features: ["purchase_module_items_data"]))
        {
            game.StartLevel();
            game.Container.Resolve<EnergyController>().RemoveLife(4, updateView: true);
            game.Tap(Lose(game).m_noThanksButton.Node);
            WaitForOffer(game);
            game.Wait(1);
            if (!isKilled)
            {
                game.Quit();
            }
        }
        using (var game = new PlayedGame(folder.Path))
        {
            game.WaitForMenu();
            Assert.Equal(1, game.Container.Resolve<EnergyController>().CurrentEnergyCount);
            game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
            game.WaitForScreen("lost");
        }
    }

    [Fact]
    public void Lives_have_a_plus_while_it_is_of_use_and_nobody_waits_for_an_answer()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, features: ["purchase_module_items_data"]);
        game.WaitForMenu();
        var (lives, boosters, counter) = (game.Container.Resolve<EnergyController>(), game.Container.Resolve<GameBoosterCore>(), PlayedGame.Find<EnergyCounterWidget>()!);
        lives.RemoveLife(3, updateView: true);
        Assert.True(counter.m_plusButtonRoot.ActiveSelf);
        boosters.AddBooster("infinite_lives", BoosterGivers.Session);
        boosters.ActivateBoosters(EBoosterCategory.Global);
        game.WaitUntil(() => !counter.m_plusButtonRoot.ActiveSelf, "for endless lives");
        boosters.RemoveBooster("infinite_lives", BoosterGivers.Session);
        game.Tap(counter.Node);
        // No line ends within the time.
        Assert.Matches(@"\b\d+m\u00a0\d+s\.$", WaitForOffer(game).m_waitText.RawText.ToString());
        lives.AddLife(1);
        Assert.False(counter.m_plusButtonRoot.ActiveSelf);
        game.Press(Key.Escape);
        game.WaitUntil(() => counter.m_plusButtonRoot.ActiveSelf, "for the plus");

        game.Container.Resolve<UIManager>().ShowPanel<EnergyPanel>(new EnergyPanelData());
        game.WaitFor<EnergyPanel>();
        game.Wait(0.5);
        Assert.False(PlayedGame.Find<EnergyPanel>()!.m_energyCounterWidget.m_plusButtonRoot.ActiveSelf);
        Assert.Empty(game.Errors);
    }

    static EnergyBuyPanel WaitForOffer(PlayedGame game)
    {
        game.WaitUntil(() => PlayedGame.Find<EnergyBuyPanel>() is not null, "for the offer of lives");
        return PlayedGame.Find<EnergyBuyPanel>()!;
    }

    static OutOfMistakesPopupPanel Lose(PlayedGame game)
    {
        while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0) game.TapWrongLetter();
        game.WaitUntil(() => PlayedGame.Find<OutOfMistakesPopupPanel>() is not null, "to be asked about the lost level");
        return PlayedGame.Find<OutOfMistakesPopupPanel>()!;
    }
}
