/*
 * Drives the settings panel through a started game: its switches, text sizes, links, language rows
 * and reminders. Tests call Start for a loaded game at a chosen level, then Open to show a panel
 * through the UIManager and wait until it is up. From there they click the widgets' own buttons
 * and check the services behind them, the opener's record or a panel opened afresh. Game.Until
 * steps in between let the game catch up before the next click or assertion.
 */
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Screens;

public sealed class SettingsTests
{
    [Fact]
    public void Switches_and_sizes_last()
    {
        using var game = Start(level: 9);
        // The first pass finds the switches on and turns them off; the second opens the panel
        // again and must find them off, which shows that the state outlives the panel.
        for (var i = 0; i < 2; i++)
        {
            var panel = Open<SettingsPanel>(game, new SettingsPanelData());
            var switches = panel.m_settingsCategoryWidgets.OfType<SettingsSwitchCategoryWidget>().Where(row => row.Node.ActiveSelf).ToArray();
            Assert.NotEmpty(switches);
            Assert.All(switches, row => Assert.Equal(i == 0, row.m_switcherWidget.IsOn));
            if (i == 0)
            {
                foreach (var row in switches) row.m_targetButton.Click();
                // Index 1 is the second size, which the controller reports below as "x2".
                panel.m_textSizeWidget.m_sizeButtons[1].m_sizeButton.m_targetButton.Click();
            }
            panel.continueButton.m_targetButton.Click();
            // The closed panel has to be gone before the next pass, or the search by type could
            // return it instead of the new one.
            game.Until(() => Scene.FindFirst<SettingsPanel>() is null);
        }
        var (audio, sizes) = (game.Container.Resolve<IAudioManager>(), game.Container.Resolve<FieldSizeController>());
        Assert.Equal((false, false, false, "x2"),
            (audio.IsSoundActive, audio.IsMusicActive, game.Container.Resolve<VibrationManager>().HapticEnabled, sizes.GetCurrentSizeId()));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// At level 1 the size row is hidden, at level 4 it is shown. The cases leave open at which
    /// level between them it appears.
    /// </summary>
    [Theory]
    [InlineData(1, false), InlineData(4, true)]
    public void The_first_levels_have_one_size(int level, bool isShown)
    {
        using var game = Start(level);
        Assert.Equal(isShown, Open<SettingsPanel>(game, new SettingsPanelData()).m_textSizeWidget.Node.ActiveSelf);
    }

    [Fact]
    public void Rows_lead_to_their_panels_and_pages()
    {
        using var game = Start(level: 9);
        var (support, opener) = (game.Container.Resolve<SupportConfig>(), (ScriptedOpener)game.Host.Platform.Opener);
        // The help centre gets a file address, which is no web page: the final assertion expects
        // only the privacy page and the mail to have reached the opener, in the order of the
        // clicks.
        var privacy = game.Container.Resolve<PrivacyPolicyConfig>();
        (support.HelpCenterAddress, support.Mailbox) = ("file:///bin/true", "help@example.org");
        game.Container.Resolve<GeoData>().Country = "RU";
        privacy.Policy.UnifiedUrls = new() { PrivacyPolicyUrl = "https://example.org/privacy" };

        Press<SettingsButtonLinkWidget>();
        Press<SettingsHowToPlayCategoryWidget>();
        var cards = Wait<TutorialCardsPanel>(game);
        Assert.Same(cards.continueButton.m_targetButton, cards.m_defaultButton);
        // Jumps to the last card and back to the first, so the loop below starts from card 0.
        // Three of its clicks then turn to cards 1, 2 and 3, and the fourth closes the panel.
        foreach (var card in (int[])[3, 0])
        {
            cards.paginator.Node.Children[card].GetComponent<Button>()!.Click();
            Assert.Equal(card, cards.scrollSnap.CurrentPage);
        }
        for (var card = 0; card < 4; card++) cards.continueButton.m_targetButton.Click();
        game.Until(() => Scene.FindFirst<TutorialCardsPanel>() is null);

        Press<SettingsHelpCategoryWidget>();
        var help = Wait<NewSupportPanel>(game);
        foreach (var button in (UIButtonWidget[])[help.m_faqButton, help.m_supportButton])
        {
            button.m_targetButton.Click();
            // Waits until the button takes clicks again, so that one request is over before the
            // next begins.
            game.Until(() => button.Interactable);
        }
        // What is no page is not opened.
        Assert.Equal(["https://example.org/privacy", $"mailto:help@example.org?subject=Player_ID_{Device.Current.Id}"], opener.Opened);

        // Opens the settings anew for a row, since the row before it may have led to another
        // panel. The row must be active, because a click made in code does not show that a player
        // could see it.
        void Press<T>() where T : SettingsCategoryWidget
        {
            var row = Open<SettingsPanel>(game, new SettingsPanelData()).m_settingsCategoryWidgets.OfType<T>().First();
            Assert.True(row.Node.ActiveSelf);
            row.m_targetButton.Click();
        }
    }

    [Fact]
    public void No_row_is_seen_that_leads_nowhere()
    {
        // No addresses are configured here, unlike in the test above, so the link rows have
        // nowhere to lead and must be inactive.
        using var game = Start(level: 9);
        var rows = Open<SettingsPanel>(game, new SettingsPanelData { IsLanguageChangeAvailable = true }).m_settingsCategoryWidgets;
        Assert.All(rows.OfType<SettingsButtonLinkWidget>(), row => Assert.False(row.Node.ActiveSelf));
    }

    /// <summary>
    /// The real language row needs the menu, an available change and a high enough level: 9 will
    /// do, 3 shows no language row at all. Inside a level, or with no change available, the fake
    /// row takes its place.
    /// </summary>
    [Theory]
    [InlineData(9, false, true, typeof(SettingsChangeLanguageCategoryWidget))]
    [InlineData(9, true, true, typeof(SettingsFakeLanguageCategoryWidget))]
    [InlineData(9, false, false, typeof(SettingsFakeLanguageCategoryWidget))]
    [InlineData(3, false, true, null)]
    public void Of_several_languages_another_is_chosen_only_in_the_menu(int level, bool isLevelState, bool isAvailable, Type? expected)
    {
        using var game = Start(level);
        var rows = Open<SettingsPanel>(game, new SettingsPanelData { IsLevelState = isLevelState, IsLanguageChangeAvailable = isAvailable }).m_settingsCategoryWidgets;
        // SingleOrDefault gives null when no language row is active and throws when two are, so
        // the real and the fake row can't both be visible.
        Assert.Equal(expected, rows.SingleOrDefault(row => row is SettingsLanguageCategoryWidget && row.Node.ActiveSelf)?.GetType());
    }

    [Fact]
    public void Reminders_stay_off_after_a_new_start()
    {
        // Both games share this folder, so the second one starts from what the first saved.
        // Reminders are on in the first run and clicked off; the second must start with them off,
        // and its click turns them on again.
        using var folder = new TestFolder();
        foreach (var isOn in (bool[])[true, false])
        {
            using var game = new StartedGame(folder);
            game.Until(() => game.IsLoaded);
            var manager = game.Container.Resolve<CustomNotificationManager>();
            var row = Open<SettingsPanel>(game, new SettingsPanelData()).Node.FindBelow<SettingsNotificationsCategoryWidget>()!;
            Assert.Equal((isOn, isOn), (row.m_switcherWidget.IsOn, manager.IsActive));
            row.m_targetButton.Click();
            Assert.Equal(!isOn, manager.IsActive);
            game.Quit();
        }
    }

    /// <summary>
    /// The stored index counts from zero, so level 9 is written as 8. It is set only once the game
    /// has loaded.
    /// </summary>
    static StartedGame Start(int level)
    {
        var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = level - 1;
        return game;
    }

    static T Open<T>(StartedGame game, UIPanelData data) where T : AbstractUiPanel
    {
        game.Container.Resolve<UIManager>().ShowPanel<T>(data);
        return Wait<T>(game);
    }

    /// <summary>
    /// Returns only after the UIManager reports the panel as shown, so callers can click its
    /// widgets straight away.
    /// </summary>
    static T Wait<T>(StartedGame game) where T : AbstractUiPanel
    {
        game.Until(() => game.Container.Resolve<UIManager>().IsShow<T>());
        return Scene.FindFirst<T>()!;
    }
}
