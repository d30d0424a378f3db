/*
 * Drives a running game with mouse, touch and key events and checks which button, popup or scroll
 * area reacts to them. The tests build a PlayedGame on the folder of the test instance, go to the
 * menu or a level, and then send input through the game's helpers or straight to InputState. Game
 * time moves on only by the waits in between, so an assertion holds for the moment after the last
 * wait. DoubleClick and Touch below put together gestures that need exact timing.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What lies over the game's screens, and who gets the clicks and keys then.</summary>
public sealed class PointerTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Theory]
    [InlineData("transparent", true)]
    [InlineData(null, false)]
    public void A_pane_lets_clicks_through_if_its_profile_says_so(string? profile, bool starts)
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        var button = PlayedGame.Find<EndlessModeStartButtonWidget>()!;
        var pane = new Node("Pane", rect: UiRect.Fill()) { new Image() };
        // With a null profile the pane keeps only its Image, which is enough to catch the click.
        // That is the case in which no level may start.
        if (profile is not null) pane.Add(new PointerRouting { Profile = new(profile) });
        button.Node.FindAbove<Canvas>()!.Node.Add(pane);
        var at = UiScreen.ToScreen(new(button.Node.Rect!.GetBounds().Center, 0));
        // Move, press and release go out one by one with a wait after each, so that the game
        // handles them at different times, as it would with a real mouse.
        foreach (var input in (InputEvent[])[InputEvent.MouseMove(at), InputEvent.MouseDown(at), InputEvent.MouseUp(at)])
        {
            InputState.Current.Send(input);
            game.Wait(0.05);
        }
        // The long wait matters most where nothing should open: a shorter one could pass simply
        // because the level had not come up yet.
        game.Wait(3);
        Assert.Equal(starts, PlayedGame.Find<EndlessGamePanel>() is not null);
    }

    [Fact]
    public void Escape_closes_the_menu_of_a_field_and_only_then_what_the_field_lies_in()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        game.Tap(game.WaitFor<SettingsPromoCodeCategoryWidget>().Node);
        var panel = game.WaitFor<EnterPromoCodePanel>();
        game.Wait(1);
        game.Type("harbour");
        var editor = panel.m_field.Node.FindBelow<GlyphoraEditable>()!;
        editor.Selectable.OpenContextMenuFromKeyboard();
        game.Wait(0.2);
        Assert.True(editor.Selectable.IsContextMenuVisible);
        var rows = PlayedGame.Find<GlyphoraContextMenu>()!.Node.FindAllBelow<Glyphora>().Select(PlayedGame.Read);
        Assert.Equal(["Undo", "Select all"], rows);

        game.Press(Key.Escape);
        game.Wait(1);
        // The first Escape may take away only the context menu. The typed text and the panel are
        // compared along with it, so an Escape that reached further fails here.
        Assert.Equal((false, "harbour", true), (editor.Selectable.IsContextMenuVisible, editor.Text, PlayedGame.Find<EnterPromoCodePanel>() is not null));
        game.Press(Key.Escape);
        game.Wait(1);
        Assert.Null(PlayedGame.Find<EnterPromoCodePanel>());
    }

    /// <param name="slip">The second tap of a finger never lands where the first did.</param>
    [Theory, InlineData(0), InlineData(25)]
    public void A_double_click_presses_nothing_that_its_first_half_has_brought_or_laid_bare(int slip)
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        // One row is assumed so that the loop begins. The real number is known once the settings
        // are open, and is read again in each round.
        var (rows, pressed, faults) = (1, new HashSet<Button>(), new List<string>());
        for (var row = 0; row < rows; row++)
        {
            // The popup's cross comes where the gear was, and over its rows come the buttons of what they open.
            DoubleClick(PlayedGame.Find<SettingsButtonWidget>()!.Node);
            var buttons = game.WaitFor<SettingsPanel>().Node.FindAllBelow<Button>().FindAll(static button => button.IsWithinReach());
            rows = buttons.Count;
            DoubleClick(buttons[row].Node);
            // Goes back to the menu, where the next round expects to start. What a row opened may
            // lie several popups deep, hence up to five Escapes.
            for (var popup = 0; popup < 5 && game.ScreenName != "menu"; popup++)
            {
                game.Press(Key.Escape);
                game.Wait(1);
            }
        }
        // Without this, a settings panel with hardly any buttons in reach would let the test pass
        // after trying next to nothing.
        Assert.True(rows > 5);
        Assert.Empty(faults);

        void DoubleClick(Node node)
        {
            var place = PlayedGame.MiddleOf(node);
            pressed.Clear();
            for (var half = 0; half < 2; half++)
            {
                // The handlers are added again before the second half, because the first may have
                // brought new buttons. Those that were there already get a second handler, which
                // does no harm: the set holds a button once.
                foreach (var button in Scene.FindAll<Button>()) button.Clicked += () => pressed.Add(button);
                if (slip == 0) game.Click(place, seconds: 0.05);
                else Touch(game, place + new Vector2(half * slip, 0));
                game.Wait(0.1);
            }
            game.Wait(1);
            // No press at all is a fault too. It then adds an empty text, which still makes the
            // list fail the check at the end.
            if (pressed.Count != 1) faults.Add(string.Join(" and ", pressed.Select(static button => $"{button.Node.Parent?.Name}/{button.Node.Name}")));
        }
    }

    [Fact]
    public void Enter_does_not_press_again_what_was_last_pressed_with_the_mouse_or_a_finger()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        var panel = game.WaitFor<SettingsPanel>();
        game.Wait(1);
        var place = PlayedGame.MiddleOf(panel.Node.FindBelow<SettingsSwitchCategoryWidget>()!.Node);
        foreach (var press in (Action[])[() => game.Click(place, seconds: 0.05), () => Touch(game, place)])
        {
            press();
            game.Wait(0.1);
            // With no node selected, Enter has nothing left to press. The mouse goes first and the
            // finger second, at the same place.
            Assert.Null(EventSystem.Current!.SelectedNode);
        }
    }

    [Fact]
    public void A_finger_that_comes_back_at_once_scrolls_a_long_board_on()
    {
        using var game = BoosterTests.Before(445, m_folder.Path);
        game.StartLevel();
        game.Wait(1);
        var (scroll, moved) = (game.Field.ScrollRect, new List<bool>());
        // Without inertia the content moves by the finger alone, so a stroke can't be credited
        // with the glide of the one before.
        scroll.HasInertia = false;
        var place = PlayedGame.MiddleOf(game.Field.GetCellControllers().FindAll(static cell => cell.IsSelectable())[20].Node);
        for (var stroke = 0; stroke < 3; stroke++)
        {
            var before = scroll.Content!.AnchoredPosition.Y;
            Send(InputEventKind.TouchDown, 0);
            for (var way = 25; way <= 150; way += 25) Send(InputEventKind.TouchMove, way);
            Send(InputEventKind.TouchUp, 150);
            // A stroke runs from 0 to 150 in six steps of 25, and counts if the content followed
            // by more than 50. The results are gathered first, so a failure shows which of the
            // three strokes was lost.
            moved.Add(scroll.Content.AnchoredPosition.Y > before + 50);
        }
        Assert.Equal([true, true, true], moved);

        void Send(InputEventKind kind, int way)
        {
            InputState.Current.Send(InputEvent.Touch(kind, 0, place + new Vector2(0, way)));
            game.Wait(0.03);
        }
    }

    static void Touch(PlayedGame game, Vector2 place)
    {
        foreach (var kind in (InputEventKind[])[InputEventKind.TouchDown, InputEventKind.TouchUp])
        {
            InputState.Current.Send(InputEvent.Touch(kind, 0, place));
            game.Wait(0.05);
        }
    }
}
