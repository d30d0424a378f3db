using Zarnock.Engine.Input;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What may follow a defeat in place of the single popup, or after it.</summary>
public sealed class ReviveTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly PlayedGame m_game;

    public ReviveTests() => m_game = PlayedGame.AtLevel(11, m_folder.Path, features: ["new_revive_remote_data"]);

    ReviveRemoteData Settings => m_game.Container.Resolve<ReviveRemoteConfig>().ReviveRemoteData;
    int Lives => m_game.Container.Resolve<EnergyController>().CurrentEnergyCount;

    public void Dispose()
    {
        using (m_folder)
        using (m_game)
            Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Offers_follow_each_other_until_one_is_taken_or_the_level_is_given_up()
    {
        (Settings.NewReviveEnabled, Settings.CountDeclineReviveToSkipTimer) = (true, 2);
        m_game.StartLevel();
        var fresh = m_game.BoardText;
        m_game.TapRightLetter();
        var played = m_game.BoardText;

        // The countdown runs out by itself, and says what the way back to the menu costs.
        var offer = Lose<LosePopupWithTimer>();
        Assert.True(offer.m_priceRoot!.ActiveInHierarchy);
        m_game.Wait(1.5);
        Assert.Equal("4", PlayedGame.Read(offer.m_timerText));
        m_game.Wait(2.5);
        Assert.Null(PlayedGame.Find<MainRevivePopup>());
        m_game.Tap(Await<MainRevivePopup>().m_reviveButton.Node);
        m_game.WaitForScreen("level");
        Assert.Equal((played, 5, 1), (m_game.BoardText, Lives, PlayedGame.Find<FieldCounterController>()!.CurrentCount));

        // A second tap on a popup that is leaving answers no other.
        var no = Lose<LosePopupWithTimer>().m_sureButton.m_targetButton;
        no.Click();
        no.Click();
        m_game.Tap(Await<MainRevivePopup>().m_giveUpButton.Node);
        Await<RestartPopup>();
        m_game.Wait(0.5);
        m_game.Press(Key.Return);
        m_game.WaitForScreen("level");
        Assert.Equal((fresh, 4), (m_game.BoardText, Lives));

        // Twice declined, the countdown stays away.
        Lose<MainRevivePopup>();
        Decline();
        Await<RestartPopup>();
        Decline();
        m_game.WaitForMenu();
        Assert.Equal(3, Lives);
    }

    [Fact]
    public void An_offer_that_outlasts_its_countdown_can_still_be_taken()
    {
        (Settings.NewReviveEnabled, Settings.UseHonestRevive) = (true, false);
        m_game.Container.Resolve<GameModel>().Data.ReviveTimerShownCount = 2;
        m_game.StartLevel();
        var popup = Lose<LosePopupWithTimer>();
        m_game.Wait(7);
        Assert.True(popup.m_giveUpButton.IsWithinReach());
        m_game.Tap(popup.m_reviveButton.Node);
        m_game.WaitForScreen("level");
        Assert.Equal(0, m_game.Container.Resolve<GameModel>().Data.ReviveTimerShownCount);
    }

    [Fact]
    public void Given_letters_are_hidden_after_a_defeat_that_was_warned_of_and_given_up()
    {
        HideLettersAfterDefeats();
        m_game.StartLevel();
        var fresh = m_game.BoardText;

        // Who has found nothing is spared.
        m_game.LoseLevel();
        m_game.StartAgain();
        Assert.Equal(fresh, m_game.BoardText);

        m_game.TapRightLetter();
        m_game.Tap(GiveUp().m_reviveButtonWidget.Node);
        m_game.WaitForScreen("level");
        for (var attempt = 0; attempt < 2; attempt++)
        {
            m_game.Tap(GiveUp().m_loseButton.Node);
            m_game.Wait(6);
            Assert.All(m_game.Field.GetCellControllers(), cell => Assert.Equal(cell.Data.IsPunctuation || cell.IsLongWordCell, cell.IsFullFilled()));
        }
        Assert.Equal(2, Lives);
        m_game.SolveLevel();
    }

    [Fact]
    public void Who_has_no_life_for_a_new_start_can_still_leave_from_a_warning()
    {
        HideLettersAfterDefeats();
        m_game.StartLevel();
        m_game.TapRightLetter();
        m_game.Container.Resolve<EnergyController>().RemoveLife(4, updateView: true);
        var warning = GiveUp();
        m_game.Tap(warning.m_loseButton.Node);
        Await<EnergyBuyPanel>();
        m_game.Wait(0.5);
        m_game.Press(Key.Escape);
        m_game.Tap(warning.m_loseButton.Node);
        m_game.WaitForMenu();
        Assert.Equal(0, Lives);
    }

    void HideLettersAfterDefeats() =>
        m_game.Container.Resolve<RemoveLetterAfterRestartRemoteConfig>().RemoteData = new() { IsEnabled = true, AvailableLevelModes = [ELevelMode.Endless] };

    LoseProgressPopupPanel GiveUp()
    {
        m_game.LoseLevel();
        Assert.NotNull(PlayedGame.Find<RemoveLetterAfterRestartFailWidget>());
        m_game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_noThanksButton.Node);
        return Await<LoseProgressPopupPanel>();
    }

    /// <summary>The first Escape only shows where it leads.</summary>
    void Decline()
    {
        m_game.Wait(1);
        m_game.Press(Key.Escape);
        Assert.NotNull(EventSystem.Current!.SelectedNode);
        m_game.Press(Key.Escape);
    }

    T Lose<T>() where T : AbstractUiPanel
    {
        while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0) m_game.TapWrongLetter();
        return Await<T>();
    }

    T Await<T>() where T : AbstractUiPanel
    {
        m_game.WaitUntil(() => PlayedGame.Find<T>() is { State: PanelState.Show }, $"for {typeof(T).Name}", seconds: 3);
        return PlayedGame.Find<T>()!;
    }
}
