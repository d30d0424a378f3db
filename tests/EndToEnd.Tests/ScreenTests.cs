/*
 * Drives a running game into moments where something breaks or overlaps, and checks that the
 * player can still get out and go on. The constructor starts a game in a fresh folder and stands
 * it at level index 8; tests then tamper with objects from its container, such as level data or
 * the advertisement module, and act through taps and keys. Screens are looked up through static
 * finders on PlayedGame, so only one game may run at a time. The picture test therefore ends the
 * shared game before it starts its own.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>No screen keeps the player, whatever goes wrong behind it, and none lets the keys slip past it.</summary>
public sealed class ScreenTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly PlayedGame m_game;

    public ScreenTests()
    {
        m_game = new(m_folder.Path);
        m_game.WaitForMenu();
        // Set after the menu is up and before a test taps start, because the tests read or play
        // whatever level this index names.
        m_game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = 8;
    }

    public void Dispose()
    {
        // The game goes before its folder, as it may still use files in there.
        m_game.Dispose();
        m_folder.Dispose();
    }

    [Fact]
    public void A_level_that_cannot_be_built_leads_back_to_the_menu()
    {
        // Spoils the text in memory only. The tap below starts building a board from it, which is
        // where the error comes from.
        m_game.Container.Resolve<LevelConfigController>().GetCurrentLevelData(ELevelMode.Endless)!.GetCurrentLevelVariant()!.LevelTextOriginal = null!;
        m_game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        m_game.WaitUntil(() => m_game.Errors.Count > 0, "for the board to fail");
        m_game.WaitForMenu();
        // One more second, so that a panel which closes late or comes up late is judged in its
        // final state.
        m_game.Wait(1);
        Assert.Null(PlayedGame.Find<GameplayLoadingPanel>());
        Assert.Null(PlayedGame.Find<EndlessGamePanel>());
    }

    [Fact]
    public void A_board_that_cannot_be_built_anew_can_be_left()
    {
        m_game.StartLevel();
        var level = (EndlessLevelData)LevelDataProvider.CurrentData!;
        var text = level.LevelVariant;
        level.LevelVariant = null!;
        // Choosing a size while a level is open builds the board anew, and the variant taken away
        // above makes that fail.
        m_game.Container.Resolve<FieldSizeController>().SelectFieldSize("x2");
        m_game.WaitUntil(() => m_game.Errors.Count > 0, "for the board to fail");
        // Put back before leaving, since the last step starts a level again and has to succeed.
        level.LevelVariant = text;
        m_game.Tap(PlayedGame.Find<ExitGameplayButtonWidget>()!.Node);
        m_game.WaitForMenu();
        m_game.StartLevel();
    }

    [Fact]
    public void A_level_that_goes_in_its_celebration_takes_its_blocker_along()
    {
        m_game.StartLevel();
        while (!m_game.Field.IsFieldCompleted()) m_game.TapRightLetter();
        m_game.WaitUntil(() => PlayedGame.Find<RaycastBlockerPanel>() is not null, "for the celebration");
        // Takes the panel away at once, without its own farewell, while the celebration still
        // holds the blocker. What would normally remove the blocker may therefore not run to its
        // end.
        m_game.Container.Resolve<UIManager>().HidePanel<EndlessGamePanel>(hideInstant: true);
        m_game.Wait(5);
        Assert.Null(PlayedGame.Find<RaycastBlockerPanel>());
    }

    [Fact]
    public void A_restart_that_fails_costs_no_life_and_can_be_asked_for_again()
    {
        var lives = m_game.Container.Resolve<EnergyController>();
        var ads = new BrokenAds();
        // The fake is bound first, and the module above it is bound again so that the next one
        // resolved can take the fake instead of an instance made earlier. Both must happen before
        // the level starts.
        m_game.Container.Rebind<IInterstitialAdsModule, BrokenAds>().From(ads);
        m_game.Container.Rebind<IAdsModule, AdsModule>();
        m_game.StartLevel();
        m_game.LoseLevel();

        ads.IsBroken = true;
        m_game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_noThanksButton.Node);
        m_game.Wait(1);
        // The failed restart leaves all three as they should be: five lives, still on the screen
        // of the lost level, and exactly one error from the advertisement.
        Assert.Equal((5, "lost", 1), (lives.CurrentEnergyCount, m_game.ScreenName, m_game.Errors.Count));
        ads.IsBroken = false;
        m_game.StartAgain();
        // The restart that works is the one that is paid for: 5 - 1 = 4.
        Assert.Equal(4, lives.CurrentEnergyCount);
    }

    [Fact]
    public void A_shared_picture_shows_neither_the_notice_of_the_last_one_nor_what_is_told_below_the_card()
    {
        // Ends the game of the constructor, since the finders are static and both games use the
        // same folder. It is disposed once more after the test, so disposing twice has to be
        // harmless.
        m_game.Dispose();
        using var game = PlayedGame.AtLevel(9, m_folder.Path, new Vector2Int(540, 1166));
        game.StartLevel();
        game.SolveLevel();
        game.Wait(4);
        var told = PlayedGame.Find<FinisherContainerWidget>()!.Rect;
        // Y grows upwards here: the lower edge of the captured area must not lie below the upper
        // edge of what is told.
        Assert.True(PlayedGame.Find<ShareTransformWidget>()!.ScreenShotTransform.GetBounds().YMin >= told.GetBounds().YMax);
        var clipboard = game.Host.Platform.Clipboard;
        var pictures = new List<byte[]>();
        // The notice is there, and then on its way out.
        foreach (var pause in (float[])[0.7f, 3.2f, 0])
        {
            // Without this the wait below would be met by the picture of the round before.
            clipboard.Clear();
            game.Tap(PlayedGame.Find<ShareButton>()!.m_button!.Node);
            game.WaitUntil(() => clipboard.Has("image/png"), "for the picture");
            pictures.Add(clipboard.Get("image/png")!);
            game.Wait(pause);
        }
        // Compares the files byte by byte with the first, which was taken before any notice had
        // appeared.
        Assert.All(pictures, picture => Assert.Equal(pictures[0], picture));
        // It is finer than a small window.
        Assert.True(Picture.Read(pictures[0]).Width > 900);
    }

    [Fact]
    public void The_arrows_stay_in_a_popup_and_Enter_presses_nothing_behind_it()
    {
        var gear = PlayedGame.Find<SettingsButtonWidget>()!;
        gear.m_targetButton.Select();
        m_game.Press(Key.Return);
        m_game.Wait(1);
        var settings = PlayedGame.Find<SettingsPanel>()!;
        var visited = new HashSet<Node?>();
        foreach (var arrow in (Key[])[Key.DownArrow, Key.UpArrow, Key.LeftArrow, Key.RightArrow])
        {
            // A few presses more than there are rows, so that each arrow also pushes on past the
            // end of the list, where the selection might escape.
            for (var i = 0; i < settings.m_settingsCategoryWidgets.Length + 3; i++)
            {
                // Over within one frame, as on a slow machine.
                InputState.Current.Send(InputEvent.KeyDown(arrow));
                InputState.Current.Send(InputEvent.KeyUp(arrow));
                m_game.Wait(0.1);
                visited.Add(EventSystem.Current!.SelectedNode);
            }
        }
        // A selection that was lost counts as a failure too: a null node gives null, which is not
        // the settings panel.
        Assert.All(visited, node => Assert.Same(settings, node?.FindAbove<SettingsPanel>()));
        // Shows that the arrows reached the rows at all; the check above would also pass if the
        // selection had stayed on one node of the panel.
        Assert.Contains(settings.m_settingsCategoryWidgets[0].Node, visited);
    }

    /// <summary>
    /// Closes at once like an advertisement that is over, or throws before the callback is called,
    /// so the caller never hears that it was closed.
    /// </summary>
    sealed class BrokenAds : IInterstitialAdsModule
    {
        public bool IsBroken { get; set; }

        public void ShowInterstitial(EInterstitialShowPlacement showPlacement, ELevelMode levelMode, Action? onClosed)
        {
            if (IsBroken) throw new InvalidOperationException("The advertisement is broken.");
            onClosed?.Invoke();
        }
    }
}
