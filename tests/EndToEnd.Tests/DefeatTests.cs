using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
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
        Assert.NotEqual(played, game.BoardText);
        Assert.Equal(lives.MaxEnergyCount - 1, lives.CurrentEnergyCount);

        game.Tap(Lose(game).m_menuButton.Node);
        game.WaitForMenu();
        Assert.Equal(lives.MaxEnergyCount - 2, lives.CurrentEnergyCount);
        game.StartLevel();
        Assert.Empty(game.Errors);
    }

    static OutOfMistakesPopupPanel Lose(PlayedGame game)
    {
        while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0) game.TapWrongLetter();
        game.WaitUntil(() => PlayedGame.Find<OutOfMistakesPopupPanel>() is not null, "to be asked about the lost level");
        return PlayedGame.Find<OutOfMistakesPopupPanel>()!;
    }
}
