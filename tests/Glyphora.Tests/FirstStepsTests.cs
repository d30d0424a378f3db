/*
 * Plays the FirstSteps examples through as a reader would and checks what they show, then runs the
 * last of them as a whole program. In the first test a single text is highlighted, underlined,
 * clicked and revealed before an editor is put on it, so each step builds on the styles that
 * earlier ones left. In the second, FirstSteps.Run holds the thread in its loop, and TestWindow
 * calls back into the test as events are pumped, until the callback returns true.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Halvane.Tests.Selection;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests;

public sealed class FirstStepsTests : IDisposable
{
    readonly SelectionHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_first_page_shows_what_runs_here()
    {
        // The README has to contain the source of FirstSteps.cs word for word, so a change to one
        // must be made in the other.
        Assert.Contains(File.ReadAllText(SourceFile.Beside("FirstSteps.cs")), File.ReadAllText(SourceFile.Beside("../../src/Glyphora/README.md")));

        var text = FirstSteps.Show(host.Texts.Canvas, Components.TextHost.Regular);
        Assert.Equal(2, FirstSteps.HighlightAll(text, "Ferry"));
        FirstSteps.Underline(text);
        host.Texts.Step(2);
        Assert.Equal("The ferry leaves when the ferry is full.", text.CleanText.ToString());

        FirstSteps.MarkClickedWords(text);
        var (styles, letters) = (text.Styles.Count, new List<Rect>());
        // Place 11 is the first "e" of "leaves", counted without the tags. A click there adds one
        // style for the whole word.
        text.GetRangeBounds(11, 12, letters);
        host.Click(UiScreen.ToScreen(text.Node.TransformPoint(new(letters[0].Center, 0))));
        Assert.Equal(styles + 1, text.Styles.Count);

        var reveal = FirstSteps.TellSlowly(text);
        host.Texts.Step();
        Assert.Equal(0, reveal.VisibleRange.length);
        reveal.Front = UnitValue.Percent(50);
        host.Texts.Step();
        // Without its tags the text has 40 places, so half of it is 20.
        Assert.Equal(20, reveal.VisibleRange.length);
        reveal.Front = FirstSteps.FrontBefore(text, reveal, "leaves");
        host.Texts.Step();
        Assert.Equal("The ferry ", text.GetRangeText(reveal.VisibleRange));
        reveal.Front = UnitValue.Percent(100);

        var editor = FirstSteps.Edit(text);
        host.Texts.Step();
        Assert.Equal("A <b>note</b>", editor.Text);
        editor.Undo();
        Assert.Equal("A note", editor.Text);

        editor.Text = "😀 fer<b>ry</b>, <b>ferry</b>";
        // The first match runs across a tag, and the emoji before it takes two chars: index 3 of
        // the string is place 2 of the text. The new word takes the style found where the match
        // starts, so the first Terry is plain throughout.
        FirstSteps.ReplaceAll(editor, new("f(erry)"), "T$1");
        Assert.Equal("😀 Terry, <b>Terry</b>", editor.Text);
        editor.Undo();
        // One undo takes back both replacements. Nothing is left to undo after it, so setting Text
        // is no step of its own.
        Assert.Equal(("😀 fer<b>ry</b>, <b>ferry</b>", false), (editor.Text, editor.CanUndo));
        // An empty replacement goes through DeleteSelection rather than InsertText.
        FirstSteps.ReplaceAll(editor, new("r+"), "");
        Assert.Equal("😀 fe<b>y</b>, <b>fey</b>", editor.Text);
    }
}

public sealed class OwnProgramTests
{
    [Fact]
    public void A_program_of_one_s_own_fills_a_wide_window_and_rests()
    {
        var (window, messages, drawn) = (new Vector2Int(1300, 900), new List<LogEntry>(), 0);
        var mouse = new Vector2(900, 800);
        using var gpu = Gpu.OpenOffscreen(window.X, window.Y);
        Log.Written += messages.Add;
        FirstSteps.Run(new TestWindow(window, (frame, hasDrawn) =>
        {
            if (frame == 3)
            {
                var canvas = Canvases.Sorted.Single(canvas => canvas.Node.Name == "Canvas");
                Assert.Equal(new Vector2(window.X, window.Y), canvas.Node.FindBelow<Glyphora>()!.Rect.Rect.Size);
            }
            // Move, press and release arrive in separate frames, and the menu has until frame 20
            // to open.
            if (frame == 5) InputState.Current.Send(InputEvent.MouseMove(mouse));
            if (frame == 6) InputState.Current.Send(InputEvent.MouseDown(mouse, PointerButton.Secondary));
            if (frame == 7) InputState.Current.Send(InputEvent.MouseUp(mouse, PointerButton.Secondary));
            if (frame == 20)
            {
                var menu = TouchOverlayRegistry.Root.Node.FindBelow<GlyphoraContextMenu>()!;
                Assert.True(menu.IsVisible);
                Assert.Equal(mouse, UiScreen.ToScreen(new(menu.Node.Rect!.GetBounds().XMin, menu.Node.Rect.GetBounds().YMax, 0)));
            }
            // Frames 61 to 100 could draw 40 times. More than 4 would mean that the idle window
            // does not rest.
            if (frame > 60 && hasDrawn) drawn++;
            return frame == 100;
        }), TextHost.Regular);
        Log.Written -= messages.Add;
        Assert.Empty(messages);
        Assert.InRange(drawn, 0, 4);
    }

    /// <summary>Shows some frames to a test, which then closes the window.</summary>
    sealed class TestWindow(Vector2Int size, Func<int, bool, bool> isDone) : IPlatform
    {
        readonly HeadlessPlatform platform = new() { Window = { PixelSize = size } };
        int frames;

        public IWindow Window => platform.Window;
        public ITextInput TextInput => platform.TextInput;
        public IClipboard Clipboard => platform.Clipboard;
        public IOpener Opener => platform.Opener;

        public void PumpEvents(GameHost host)
        {
            // Once the host is quitting, the test is not asked again. HasDrawn is read before the
            // inner platform pumps, and frames count from 1.
            if (!host.IsQuitting && isDone(++frames, platform.HasDrawn)) host.Quit();
            platform.PumpEvents(host);
        }

        public void Present(Action beforeCamera) => platform.Present(beforeCamera);
        public void Dispose() => platform.Dispose();
    }
}
