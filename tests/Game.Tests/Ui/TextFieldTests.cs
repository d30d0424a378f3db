using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.UI;
using Zarnock.Game.Tests.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class TextFieldTests : IDisposable
{
    readonly ScreenHost m_host = new();
    readonly TextField m_field;

    public TextFieldTests()
    {
        m_host.Show(Kit.Field("Write here", out m_field, UiRect.Box(400, 130)));
        m_field.Select();
    }

    IPlatform Platform => m_host.Game.Host.Platform;

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Keys_edit_as_in_any_other_program()
    {
        (string Script, string Expected)[] cases =
        [
            ("abc|LeftArrow|Backspace|X", "aXc"),
            ("abc|Home|Delete|End|!", "bc!"),
            ("one two|Ctrl+Backspace", "one "),
            ("one two|Home|Ctrl+RightArrow|Shift+End|Ctrl+X|Home|Ctrl+V", "twoone "),
            ("ae\u0301😀|Backspace|Backspace", "a"),
            ("abc|Ctrl+A|LeftArrow|1", "1abc"),
            ("one| |two|Ctrl+Z|<b>", "one <b>"),
            ("123456789😀|x", "123456789x"),
        ];
        m_field.MaxLength = 10;
        foreach (var (script, expected) in cases)
        {
            m_field.Text = "";
            foreach (var step in script.Split('|'))
            {
                var (modifier, name) = step.Split('+') is [var held, var pressed] ? (Enum.Parse<KeyModifiers>(held), pressed) : (KeyModifiers.None, step);
                if (step.Length > 1 && Enum.TryParse<Key>(name, out var key)) Send(InputEvent.KeyDown(key, modifier), InputEvent.KeyUp(key));
                else Send(InputEvent.Typed(step));
            }
            Assert.Equal(expected, m_field.Text);
        }
    }

    [Fact]
    public void The_lines_of_a_text_from_elsewhere_stay_apart_however_it_comes()
    {
        Platform.Clipboard.Text = " one\ntwo ";
        ((ScriptedClipboard)Platform.Clipboard).MarkedText = " three\nfour ";
        var place = UiScreen.ToScreen(m_field.Node.TransformPoint(new(m_field.Rect.Rect.Center, 0)));
        Assert.Equal("one two", After(InputEvent.KeyDown(Key.V, KeyModifiers.Ctrl)));
        Assert.Equal("one two", After(InputEvent.KeyDown(Key.V, KeyModifiers.Ctrl | KeyModifiers.Shift)));
        Assert.Equal("three four", After(InputEvent.MouseMove(place), InputEvent.MouseDown(place, PointerButton.Middle), InputEvent.MouseUp(place, PointerButton.Middle)));
        Assert.Equal("five six", After(new InputEvent(InputEventKind.TextDrop) { Text = "five\nsix\n", Position = place }));
        Assert.Equal("", After(new InputEvent(InputEventKind.FileDrop) { Text = "/a.png", Position = place }));

        string After(params InputEvent[] inputs)
        {
            m_field.Text = "";
            Send(inputs);
            return m_field.Text;
        }
    }

    [Fact]
    public void What_is_composed_counts_only_when_it_is_done_and_typing_ends_with_the_field()
    {
        var changes = new List<string>();
        m_field.Changed += changes.Add;
        Send(InputEvent.Composing("ka", 2));
        Assert.Equal(("", "ka"), (m_field.Text, m_field.m_editor.VisibleText));
        Send(InputEvent.Typed("か"), new(InputEventKind.CompositionEnd));
        Assert.Equal(["か"], changes);

        Assert.True(Platform.TextInput.IsActive);
        m_field.Node.Destroy();
        m_host.Wait(0.05);
        Assert.False(Platform.TextInput.IsActive);
    }

    [Fact]
    public void The_caret_follows_spaces_stays_in_sight_and_goes_where_the_pointer_presses()
    {
        Send(InputEvent.Typed("a"));
        var afterLetter = Caret();
        Send(InputEvent.Typed(" "));
        Assert.True(Caret() > afterLetter);

        Send(InputEvent.Typed("line that is much too long for its field"));
        Assert.InRange(Caret(), m_field.Rect.GetBounds().Center.X, m_field.Rect.GetBounds().XMax);

        Send(InputEvent.KeyDown(Key.Home), InputEvent.KeyUp(Key.Home));
        var place = UiScreen.ToScreen(new(afterLetter, m_field.Rect.GetBounds().Center.Y, 0));
        Send(InputEvent.MouseDown(place), InputEvent.MouseUp(place), InputEvent.Typed("!"));
        Assert.StartsWith("a! line", m_field.Text);

        float Caret() => m_field.Node.TransformPoint(new(m_field.m_editor.CaretRenderer!.CaretRect.Center, 0)).X;
    }

    [Fact]
    public void Up_and_down_lead_to_other_controls_and_a_field_that_is_off_takes_nothing()
    {
        m_host.Show(Kit.Field("", out var below, UiRect.Box(400, 130, y: -300)));
        Send(InputEvent.Typed("a"), InputEvent.KeyDown(Key.DownArrow), InputEvent.KeyUp(Key.DownArrow), InputEvent.Typed("b"));
        Assert.Equal(("a", false, "b"), (m_field.Text, m_field.IsEditing, below.Text));

        below.IsInteractable = false;
        Send(InputEvent.Typed("c"));
        Assert.Equal("b", below.Text);
    }

    void Send(params InputEvent[] inputs)
    {
        foreach (var input in inputs)
        {
            InputState.Current.Send(input);
            m_host.Wait(0.04);
        }
    }
}
