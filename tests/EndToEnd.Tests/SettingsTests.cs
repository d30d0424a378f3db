/*
 * Plays through the settings as a player would: letter size, language and the pages behind the
 * rows. Each test has its own folder, and where a game is started several times the folder carries
 * the progress from one run to the next. The tests compare what stands on the screen before and
 * after a change, so they wait for movements to finish before they read. Local functions hold the
 * repeated ways through the panels, and most tests end by checking that the game reported no
 * errors.
 */
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.PictureClues;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class SettingsTests
{
    [Fact]
    public void A_level_stays_as_it_is_while_the_player_changes_its_letters_and_goes_home()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 5;
        game.StartLevel();
        for (var i = 0; i < 3; i++) game.TapRightLetter();
        game.Wait(1);
        // Taken after a second's rest, so that the last letter has settled. The text must survive
        // the change of size, while the height must not.
        var (board, height) = (game.BoardText, CellHeight());

        var settings = OpenSettings();
        game.Tap(settings.m_textSizeWidget.m_sizeButtons[1].Node);
        game.Tap(settings.continueButton.Node);
        game.WaitUntil(() => PlayedGame.Find<SettingsPanel>() is null && game.ScreenName == "level", "for the level");
        game.Wait(1);
        Assert.Equal(board, game.BoardText);
        // Proves that the size was really applied; without it the equal board texts would also fit
        // a button that does nothing.
        Assert.True(CellHeight() > height);

        game.TapRightLetter();
        game.Wait(1);
        // Read anew because a fourth letter has been added since. This is the board that leaving
        // by the home button and starting again must bring back.
        board = game.BoardText;
        game.Tap(OpenSettings().m_homeButton.Node);
        game.WaitForMenu();
        game.StartLevel();
        Assert.Equal(board, game.BoardText);
        Assert.Empty(game.Errors);

        // Looks the first cell up at each call, because a change of size may replace the cells.
        float CellHeight() => game.Field.GetCellControllers()[0].Rect.Height;

        // Searches for the button below the game panel, since the menu has a settings button of
        // the same type.
        SettingsPanel OpenSettings()
        {
            game.Tap(PlayedGame.Find<EndlessGamePanel>()!.Node.FindBelow<SettingsButtonWidget>()!.Node);
            game.WaitUntil(() => PlayedGame.Find<SettingsPanel>() is not null, "for the settings");
            return PlayedGame.Find<SettingsPanel>()!;
        }
    }

    // At the first level a new player has locked buttons, and at the second the leagues are pointed at.
    [Theory, InlineData(33, true), InlineData(60, false)]
    public void Another_language_reaches_all_that_stands_on_the_menu(int level, bool isNew)
    {
        using var folder = new TestFolder();
        using (var before = new PlayedGame(folder.Path))
        {
            before.WaitForMenu();
            var player = before.Container.Resolve<UserStorageModel>();
            // Kept before the skip and put back after it for the new player, so that skipping
            // levels does not make an old player of them.
            var version = player.Data.StartGameVersion;
            before.SkipToLevel(level);
            if (isNew) player.Data.StartGameVersion = version;
            player.Save();
            Quit(before);
        }
        // One clock for the three later runs, so that their texts differ by language and not by
        // the date or the time left.
        var clock = new ManualClock(new DateTimeOffset(2026, 2, 10, 12, 0, 0, TimeSpan.Zero));
        using (var greeted = Start())
        {
            // A run of its own, long enough for what greets a player once to come and be saved.
            // Otherwise it could stand in one of the two lists compared below and not in the
            // other.
            greeted.Wait(20);
            Quit(greeted);
        }
        List<string> changed;
        using (var game = Start())
        {
            game.Container.Resolve<ChangeLanguageConfirmController>().ConfirmLanguage("French");
            game.Wait(3);
            changed = Read();
            Quit(game);
        }
        using var started = Start();
        // Looks one way only: each text read after the change must also be there after a fresh
        // start in that language. A text which was not translated on the spot has no match and is
        // named in the failure. Texts that only the fresh start shows are let pass.
        Assert.Equal([], changed.Except(Read()));

        PlayedGame Start()
        {
            var game = new PlayedGame(folder.Path, clock: clock, features: PlayedGame.AllFeatures);
            game.WaitForMenu();
            game.Wait(3);
            return game;
        }

        // Parent and name go with the text, so that a leftover can be found on the menu and equal
        // texts in different places are told apart.
        static List<string> Read() => Scene.FindAll<GlyphoraBase>().Select(text => $"{text.Node.Parent?.Name}/{text.Name}: {text.RawText}").Order().ToList();

        static void Quit(PlayedGame game)
        {
            game.Quit();
        }
    }

    [Fact]
    public void A_badge_is_as_wide_as_it_is_in_the_new_language_and_the_largest_title_keeps_clear_of_the_points()
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(61, folder.Path, features: PlayedGame.AllFeatures, lessons: []);
        // Found once and kept for all languages, so it is the same badge that has to grow and
        // shrink with its text.
        var text = game.WaitFor<MasterMindStartLevelWidget>().Node.FindBelow<Glyphora>()!;
        foreach (var language in (string[])["German", "Spanish", "French", "Portuguese", "Russian"])
        {
            game.Container.Resolve<ChangeLanguageConfirmController>().ConfirmLanguage(language);
            game.Wait(1);
            // Compares the width the text asks for along axis 0 with the width it has, to within
            // half a unit.
            Assert.Equal(Layout.PreferredLength(text.Rect, 0), text.Rect.Rect.Width, 0.5f);
        }

        // Chosen before either mode is opened, so that both titles are measured at this size.
        game.Container.Resolve<FieldSizeController>().SelectFieldSize("x2");
        foreach (var start in (UiComponent[])[PlayedGame.Find<EndlessModeStartButtonWidget>()!, PlayedGame.Find<PictureClueModeStartButtonWidget>()!])
        {
            game.Tap(start.Node);
            game.WaitForScreen("level");
            var (points, title) = (PlayedGame.Find<WeeklyTournamentCounterWidget>()!.Rect, PlayedGame.Find<BaseQuoteProgressWidget>()!.m_progressText);
            // Sets a far longer number than the level has, as the tightest case for the room
            // beside the points.
            title.SetText(Terms.Translate("Level N", 1000));
            game.Wait(0.1);
            // The points stand on the left, so their right edge must come before the left edge of
            // the title's box. The next check keeps the text itself within that box, give or take
            // one unit.
            Assert.True(Edge(points, points.Rect.XMax) < Edge(title.Rect, title.Rect.Rect.XMin));
            Assert.True(title.ResultSize.X <= title.Rect.Rect.Width + 1);
            game.Press(Key.Escape);
            game.WaitForMenu();
        }
        Assert.Empty(game.Errors);

        // Each rect counts from its own node, so edges can only be compared after both are brought
        // into the common space.
        static float Edge(UiRect rect, float x) => rect.Node.TransformPoint(new(x, 0, 0)).X;
    }

    /// <summary>
    /// With 0.5 the page has had time to come in when Escape is pressed; with 0 the key arrives as
    /// soon as the page can be found.
    /// </summary>
    [Theory, InlineData(0.5), InlineData(0)]
    public void Who_goes_back_on_a_page_of_the_settings_comes_to_the_settings_however_soon(double seconds)
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 5;
        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);

        LeaveBehind<SettingsChangeLanguageCategoryWidget, ChangeLanguagePanel>();
        game.Tap(game.WaitFor<SettingsChangeLanguageCategoryWidget>().Node);
        game.Tap(game.WaitFor<ChangeLanguagePanel>().m_spawnedItems[1].m_targetButton.Node);
        game.Tap(game.WaitFor<ChangeLanguagePanel>().m_applyButton.Node);
        // Two pages lie above the settings by now, the list of languages and the confirmation, yet
        // a single Escape has to lead back to the settings.
        GoBack<ChangeLanguageConfirmPanel>();
        LeaveBehind<SettingsPromoCodeCategoryWidget, EnterPromoCodePanel>();
        LeaveBehind<SettingsHelpCategoryWidget, NewSupportPanel>();
        LeaveBehind<SettingsHowToPlayCategoryWidget, TutorialCardsPanel>();
        game.Tap(game.WaitFor<SettingsProgressWidget>().Node);
        game.Tap(game.WaitFor<ProgressTransferMenuPanel>().m_loadButton.Node);
        // The same page as for the promo code above, but reached through the transfer menu; from
        // here too one Escape leads to the settings.
        GoBack<EnterPromoCodePanel>();

        // Who came by the keys goes on with them where they were.
        PlayedGame.Find<SettingsHelpCategoryWidget>()!.m_targetButton.Select();
        // Opens the page from a selected row instead of by a tap, so that there is a selection to
        // come back to.
        game.Press(Key.Return);
        GoBack<NewSupportPanel>();
        Assert.Equal(PlayedGame.Find<SettingsHelpCategoryWidget>()!.Node, EventSystem.Current!.SelectedNode);

        game.Press(Key.Escape);
        game.WaitUntil(() => PlayedGame.Find<SettingsPanel>() is null && game.ScreenName == "menu", "for the menu");
        game.Press(Key.DownArrow);
        Assert.NotNull(EventSystem.Current.SelectedNode);
        // On the menu the first Escape only gives up the selection that the arrow made.
        game.Press(Key.Escape);
        Assert.Null(EventSystem.Current.SelectedNode);
        Assert.Empty(game.Errors);

        // For pages that lie one tap behind their row.
        void LeaveBehind<TRow, TPage>() where TRow : SettingsCategoryWidget where TPage : AbstractUiPanel
        {
            game.Tap(game.WaitFor<TRow>().Node);
            GoBack<TPage>();
        }

        // The variable wait comes before the key. The fixed one at the end lets the settings
        // settle, so that the next tap does not fall into their return.
        void GoBack<TPage>() where TPage : AbstractUiPanel
        {
            game.WaitFor<TPage>();
            game.Wait(seconds);
            game.Press(Key.Escape);
            game.WaitUntil(() => PlayedGame.Find<TPage>() is null && PlayedGame.Find<SettingsPanel>() is not null, "for the settings");
            game.Wait(0.5);
        }
    }
}
