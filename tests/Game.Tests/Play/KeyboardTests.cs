/*
 * Checks the on-screen keyboard on a PlayHost: how keys look for a given board, and which clicks
 * and computer keys reach the game. Show fills the field, starts the keyboard on it and runs a
 * frame. In the string given to it a small letter is an unsolved cell and a capital a solved one.
 * What the keyboard reports ends up in m_pressed in order, with "<" and ">" for the previous and
 * next cell. Host and keyboard are made anew for each test and need no resetting.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Tests.Play;

public sealed class KeyboardTests : IDisposable
{
    readonly PlayHost m_host = new();
    readonly List<string> m_pressed = [];
    readonly BaseKeyboardController m_keyboard;

    /// <summary>
    /// The keyboard gets its services from the container, so they are bound before it is
    /// instantiated.
    /// </summary>
    public KeyboardTests()
    {
        var container = m_host.Container;
        container.Bind<PellorPaletteVisualConfigsContainer>();
        container.Bind<IPellorPaletteLoader, PellorPaletteLoader>();
        container.Bind<IPellorPaletteModule, PellorPaletteModule>();
        container.BindSettings<KeyboardConfig>();
        container.Bind<PoolManager>();
        container.Bind<KeyboardVisualProvider>();
        container.Bind<IKeyboardFactory, KeyboardFactory>();
        m_keyboard = container.Instantiate(new KeyboardControllerTemplate(), m_host.Screen);
        m_keyboard.EventClickedKeyboardSymbol += m_pressed.Add;
        m_keyboard.EventPreviousCellButtonClicked += () => m_pressed.Add("<");
        m_keyboard.EventNextCellButtonClicked += () => m_pressed.Add(">");
    }

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// The field is filled before Init, because the keys take their status from what stands on the
    /// board.
    /// </summary>
    void Show(string letters, SystemLanguage language = SystemLanguage.English)
    {
        m_host.Field.Fill(letters);
        m_keyboard.Init(new EndlessLevelData { LevelVariant = new() { KeyboardLanguage = language } }, new());
        m_keyboard.ShowWidgetImmediate();
        m_host.Step();
    }

    KeyboardButtonController Key(string letter) => m_keyboard.GetKeyboardButton(letter)!;

    /// <summary>
    /// Shows the key of "a" on four boards. Without any a it stays Default, as it does when none is
    /// solved; one of two solved makes it Used; both solved make it Solved, and only then can it no
    /// longer be pressed.
    /// </summary>
    [Theory]
    [InlineData("bb", EKeyStatus.Default)]
    [InlineData("aa", EKeyStatus.Default)]
    [InlineData("aA", EKeyStatus.Used)]
    [InlineData("AA", EKeyStatus.Solved)]
    public void A_key_shows_how_far_its_letter_is_solved(string letters, EKeyStatus status)
    {
        Show(letters);
        Assert.Equal(status, Key("A").KeyboardSymbolStatus);
        Assert.Equal(status != EKeyStatus.Solved, Key("A").Button.CanInteract);
    }

    [Fact]
    public void A_partly_solved_letter_keeps_its_secret_where_its_number_is_hidden()
    {
        Show("aA");
        // Cell 0 is the unsolved a. With its number hidden, a key marked Used would tell that
        // another a is still missing, so the key goes back to Default.
        m_host.Field.Cells[0].IsHideCellIndex = true;
        m_keyboard.UpdateKeyboardButtons(forceUpdate: false);
        Assert.Equal(EKeyStatus.Default, Key("a").KeyboardSymbolStatus);
    }

    [Fact]
    public void A_solved_key_stays_so_until_the_board_is_looked_at_afresh()
    {
        Show("A");
        // The a is unsolved again, but neither an ordinary update nor making the keys interactable
        // revives the solved key. Only a forced update does.
        m_host.Field.Fill("a");
        m_keyboard.UpdateKeyboardButtons(forceUpdate: false);
        m_keyboard.SetInteractableKeysSymbol(true);
        Assert.False(Key("a").Button.CanInteract);
        m_keyboard.UpdateKeyboardButtons(forceUpdate: true);
        Assert.True(Key("a").Button.CanInteract);
    }

    [Fact]
    public void Scissors_cut_away_what_the_level_does_not_need()
    {
        // Set before Show, so the keyboard starts with the booster. Of 26 letters the board needs
        // a and b, so 24 keys are unused, and z counts as Solved although no cell ever held it.
        m_host.Boosters.Active[EGameBoosterType.Scissors] = 1;
        Show("ab");
        Assert.Equal((EKeyStatus.Default, EKeyStatus.Solved), (Key("a").KeyboardSymbolStatus, Key("z").KeyboardSymbolStatus));
        Assert.Equal(24, m_keyboard.GetUnusedButtons().Count);
    }

    [Fact]
    public void Keys_are_pressed_with_the_mouse_and_with_those_of_the_computer()
    {
        // The c is solved, so neither the click on its key nor the computer's C is reported. A
        // with Ctrl is ignored as well.
        Show("abC");
        m_host.Click(Key("q").Node);
        m_host.Click(Key("c").Node);
        m_host.Type(Engine.Input.Key.B);
        m_host.Type(Engine.Input.Key.C);
        m_host.Type(Engine.Input.Key.A, KeyModifiers.Ctrl);
        // A key with another letter on it in the player's layout.
        m_host.Type(Engine.Input.Key.A, label: "q");
        m_host.Type(Engine.Input.Key.Backspace);
        // Tab goes on and Shift with Tab goes back, like the right arrow and Backspace beside
        // them.
        m_host.Type(Engine.Input.Key.Tab);
        m_host.Type(Engine.Input.Key.Tab, KeyModifiers.Shift);
        m_host.Type(Engine.Input.Key.RightArrow);
        Assert.Equal(["q", "b", "q", "<", ">", "<", ">"], m_pressed);
    }

    /// <summary>
    /// The label counts if the keyboard's language has that letter; otherwise the place of the key
    /// decides. So E labelled "у" gives "e" in English and "у" in Russian, and E labelled "e" still
    /// gives "у" in Russian. An empty label also leaves it to the place.
    /// </summary>
    [Theory]
    [InlineData(SystemLanguage.English, Engine.Input.Key.E, "у", "e")]
    [InlineData(SystemLanguage.Russian, Engine.Input.Key.E, "у", "у")]
    [InlineData(SystemLanguage.Russian, Engine.Input.Key.E, "e", "у")]
    [InlineData(SystemLanguage.Russian, Engine.Input.Key.Comma, "", "б")]
    [InlineData(SystemLanguage.Russian, Engine.Input.Key.RightBracket, "", "ъ")]
    public void A_key_types_the_letter_of_its_place_whichever_alphabet_is_switched_on(SystemLanguage language, Engine.Input.Key key, string label, string expected)
    {
        // The expected letter is put on the board unsolved, so that its key can be pressed.
        Show(expected, language);
        m_host.Type(key, label: label);
        Assert.Equal([expected], m_pressed);
    }

    [Fact]
    public void What_covers_the_keyboard_keeps_the_computers_keys_from_it()
    {
        Show("a");
        var cover = new Node("Cover", rect: UiRect.Fill()) { new Image() };
        m_host.Screen.Add(cover);
        // Lets a frame pass with the cover in place before the keys are tried.
        m_host.Step();
        m_host.Type(Engine.Input.Key.A);
        m_host.Type(Engine.Input.Key.Tab);
        cover.DestroyNow();
        // The second half has another reason for silence: the cover is gone, but the keyboard
        // itself is hidden. The 30 frames give it time to leave.
        m_keyboard.HideWidget();
        m_host.Step(30);
        m_host.Type(Engine.Input.Key.A);
        Assert.Empty(m_pressed);
    }

    [Fact]
    public void An_arrow_goes_on_while_it_is_held()
    {
        Show("a");
        var arrow = m_keyboard.GetCurrentKeyboard()!.m_nextCellButtonController;
        m_host.Press(arrow.Node);
        // Pressing counts at once. Nothing more comes within 8 frames, then three repeats by frame
        // 32, which makes 4. Letting go stops it.
        Assert.Single(m_pressed);
        m_host.Step(8);
        Assert.Single(m_pressed);
        m_host.Step(24);
        Assert.Equal(4, m_pressed.Count);
        m_host.Release(arrow.Node);
        m_host.Step(30);
        Assert.Equal(4, m_pressed.Count);

        m_host.Send(InputEvent.KeyDown(Engine.Input.Key.LeftArrow));
        m_host.Step(10);
        m_host.Send(InputEvent.KeyUp(Engine.Input.Key.LeftArrow));
        m_host.Step(30);
        // The first four entries are from the held button. The arrow key adds two: the press
        // itself and one repeat within its ten frames.
        Assert.Equal(["<", "<"], m_pressed[4..]);
    }

    [Fact]
    public void A_completed_letter_lights_up_once_and_its_key_comes_to_rest_even_when_the_level_ends()
    {
        Show("a");
        var (key, ends) = (Key("a"), 0);
        // Taken before the animation moves the key, to compare with later.
        var place = key.Rect.AnchoredPosition;
        m_keyboard.PlayLetterCompleted("a", () => ends++);
        m_keyboard.PlayLetterCompleted("a", () => ends++);
        m_host.Step(5);
        // Two calls for the same letter bring one callback between them.
        Assert.Equal(1, ends);
        Assert.NotEqual(place, key.Rect.AnchoredPosition);

        // The key is still away from its place here, so Deinit has to break the animation off. The
        // same key object is used again by the next Show and must have its place, size and status
        // back.
        m_keyboard.Deinit();
        Show("a");
        Assert.Same(key, Key("a"));
        Assert.Equal((place, Vector3.One, EKeyStatus.Default), (key.Rect.AnchoredPosition, key.Node.LocalScale, key.KeyboardSymbolStatus));
        Assert.Empty(m_host.Errors);
    }

    [Fact]
    public void Every_language_has_a_key_for_each_of_its_letters_and_they_all_fit()
    {
        var corners = new Vector3[4];
        foreach (var data in GameSettings.Get<KeyboardConfig>().Keyboards)
        {
            // Both sides are sorted and compared letter by letter, so a missing, an extra and a
            // doubled key would all fail.
            Assert.Equal(AlphabetProvider.GetAlphabet(data.Language).Order(), string.Concat(data.Rows).ToLowerInvariant().Order());
            var keyboard = data.KeyboardTemplate.Create();
            m_host.Screen.Add(new Node("Ground", rect: UiRect.Row(keyboard.OffsetMax.Y, anchor: 0)) { keyboard.Node });
            keyboard.Initialize();
            foreach (var key in keyboard.Buttons)
            {
                key.Rect.GetWorldCorners(corners);
                // Corner 0 carries the lower bounds and corner 2 the upper ones, so together they
                // keep the whole key inside the area.
                Assert.True(corners[0] is { X: > 20, Y: > 60 } && corners[2] is { X: < 1060, Y: < 540 } && key.Rect.Width > 60, $"{data.Language} {key.Name}");
            }
        }
    }
}
