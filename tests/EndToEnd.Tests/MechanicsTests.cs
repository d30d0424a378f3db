using R3;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The campaign's levels in which a player first meets something, on the real screen.</summary>
public sealed class MechanicsTests
{
    const int FirstBomb = 41, ThreeStages = 75;

    static readonly string[] s_features = ["word_curtain_remote_data"];

    [Theory]
    [InlineData(28, typeof(WordCrystalCurtainPreviewPanel))]
    [InlineData(38, typeof(ComplexLevelPreviewPanel))]
    [InlineData(FirstBomb, typeof(CellBombPreviewPanel))]
    [InlineData(47, typeof(WordNumericCurtainPreviewPanel))]
    [InlineData(49, typeof(CipherSheetTutorialPanel))]
    public void What_is_new_is_presented_and_played_to_the_end(int level, Type presentation)
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(level, folder.Path, features: s_features);
        game.Press(Key.Return);
        game.WaitUntil(() => Scene.FindAll<AbstractUiPanel>().Any(presentation.IsInstanceOfType), $"for {presentation.Name}");
        for (var i = 0; i < 5 && game.ScreenName != "level"; i++)
        {
            game.Press(Key.Return);
            game.Wait(1);
        }
        game.SolveLevel();
        game.GoOn();
        Assert.Equal(level + 1, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(28, typeof(WordCrystalCurtainPreviewPanel))]
    [InlineData(47, typeof(WordNumericCurtainPreviewPanel))]
    [InlineData(49, typeof(CipherSheetTutorialPanel))]
    public void What_is_new_is_explained_again_to_who_ended_the_game_over_it(int level, Type explanation)
    {
        using var folder = new TestFolder();
        using (var killed = PlayedGame.AtLevel(level, folder.Path, features: s_features)) Begin(killed);
        using var game = new PlayedGame(folder.Path, features: s_features);
        game.WaitForMenu();
        Begin(game);

        void Begin(PlayedGame game)
        {
            game.Press(Key.Return);
            game.WaitUntil(() => Scene.FindAll<AbstractUiPanel>().Any(explanation.IsInstanceOfType), $"for {explanation.Name}");
            game.Wait(0.2);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_bomb_that_is_left_alone_ends_the_level_and_a_revive_goes_on_with_it(bool hasLifebuoy)
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(FirstBomb, folder.Path);
        if (hasLifebuoy) game.Container.Resolve<TimedBoosterCore>().AddBooster("free_revive", minutes: 5);
        game.StartLevel();
        BoosterTests.Settle(game);
        game.Wait(3);
        var lifebuoy = PlayedGame.Find<FreeReviveBoosterCounterWidget>()!.m_canvasGroup;
        Assert.Equal(hasLifebuoy ? 1 : 0, lifebuoy.Alpha);
        var bomb = LeaveBombAlone(game);
        game.WaitForScreen("lost");
        game.Revive();
        Assert.Equal(3, bomb.BombData.CurrentMovesCount);
        game.Wait(1);
        Assert.Equal(0, lifebuoy.Alpha);
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_closes_the_game_while_a_bomb_goes_off_is_asked_afterwards_and_keeps_their_boosters()
    {
        using var folder = new TestFolder();
        using (var game = PlayedGame.AtLevel(FirstBomb, folder.Path))
        {
            game.Container.Resolve<TimedBoosterCore>().AddBooster("extra_mistakes", minutes: 1);
            game.StartLevel();
            BoosterTests.Settle(game);
            game.Wait(60);
            LeaveBombAlone(game);
            game.WaitFor<BombsExpiredPanel>();
            game.Quit();
        }
        using var later = new PlayedGame(folder.Path);
        later.WaitForMenu();
        later.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        later.WaitForScreen("lost");
        later.Revive();
        Assert.Equal(5, PlayedGame.Find<FieldCounterController>()!.MaxCount);
        later.SolveLevel();
        Assert.Empty(later.Errors);
    }

    static BombView LeaveBombAlone(PlayedGame game)
    {
        var bomb = PlayedGame.Find<BombView>()!;
        while (bomb.BombData.CurrentMovesCount > 0)
        {
            game.Field.GetCellControllers().FindLast(cell => cell.IsSelectable())!.OnCellClick();
            game.PressRightLetter();
        }
        return bomb;
    }

    [Fact]
    public void Stages_keep_their_mistakes_are_taken_up_again_and_begin_anew_after_a_defeat()
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(ThreeStages, folder.Path);
        var started = 0;
        game.Container.Signals.Subscribe<SubLevelStartedSignal>(() => started++);
        game.StartLevel();
        var first = game.BoardText;
        game.TapWrongLetter();
        game.SolveBoard();

        // Skipped again and again, the way to the next stage is still gone once.
        game.Wait(2);
        while (PlayedGame.Find<SubLevelCompletedWidget>() is not null) game.Press(Key.Escape);
        game.WaitForScreen("level");
        game.TapRightLetter();
        var second = game.BoardText;
        Assert.Equal((1, 1f), (started, game.Field.CanvasGroup.Alpha));
        ClaimHighlight(game);
        var twins = game.Field.GetCellControllers().FindAll(cell => cell.IsSelectable()).GroupBy(cell => cell.Data.EncryptedSymbolData!.Index).First(cells => cells.Count() > 1)
            .ToArray();
        twins[0].OnCellClick();
        Assert.Equal(1, twins[1].m_selectedCellImage.Alpha);

        game.Press(Key.Escape);
        game.WaitForMenu();
        game.StartLevel();
        Assert.Equal((second, "Done Current Next 0.5", 1), (game.BoardText, Bar(), PlayedGame.Find<FieldCounterController>()!.UsedCount));

        game.LoseLevel();
        Assert.NotNull(PlayedGame.Find<ComplexLevelDefeatPanel>());
        game.StartAgain();
        game.Wait(3);
        Assert.Equal((first, "Current Next Next 0"), (game.BoardText, Bar()));
        game.SolveLevel();
        Assert.Equal(3, started);
        var result = PlayedGame.Find<BaseWinPanel>()!.m_quoteBlockWidget;
        Assert.Equal((true, false), (result.m_titleText.Node.ActiveInHierarchy, result.m_levelTimerWidget!.Node.ActiveInHierarchy));
        Assert.EndsWith($": {LevelDataProvider.CurrentData!.GetEncryptedSymbolsCount()}", game.WaitFor<FinisherItemWidget>().DescriptionText.CleanText.ToString());
        Assert.Empty(game.Errors);

        static void ClaimHighlight(PlayedGame game)
        {
            var (bonuses, offered) = (game.Container.Resolve<ImpulsiveRewardedCore>(), default(ImpulsiveRewardedBonus));
            using (bonuses.BonusCreatedCommand.Subscribe(bonus => offered = bonus)) bonuses.DebugActivateBonus(EImpulsiveRewardedBonusType.HighlightCells);
            Assert.True(bonuses.Claim(offered!));
        }

        static string Bar()
        {
            var bar = PlayedGame.Find<ComplexLevelProgressWidget>()!;
            return FormattableString.Invariant($"{string.Join(' ', bar.Items.Select(item => item.CurrentState))} {bar.FillAmount}");
        }
    }
}
