/*
 * Looks at single frames of the game: whether a frame that was left out or drawn in part equals a
 * full one, what a wide window shows beside the screen, what an idle frame costs, and how soon a
 * key becomes visible. Each test plays its own game in a temporary folder. HasDrawn and PlatformOf
 * reach through to the headless platform, which tells whether a frame was drawn and can be told to
 * draw.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What single frames of the real game do, and leave undone.</summary>
public sealed class FrameTests
{
    [Fact]
    public void What_is_left_out_of_a_frame_would_look_the_same()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, new Vector2Int(108, 233));
        PlatformOf(game).DrawsFrames = true;
        var (leftOut, stale) = (0, new List<string?>());
        game.Host.Loop.EndOfFrame.Add(() =>
        {
            // Of a frame that was drawn, only the changed part was.
            if (!HasDrawn(game)) leftOut++;
            // The screen is copied before everything is declared invalid. The forced full drawing
            // then replaces it, and a single differing pixel puts the current screen's name on the
            // list.
            var shown = Picture.OfScreen();
            FrameRenderer.Invalidate();
            FrameRenderer.DrawIfChanged(static () => { });
            if (Picture.OfScreen().CountDifferent(shown) > 0) stale.Add(game.ScreenName);
        });

        game.WaitForMenu();
        game.StartLevel();
        game.SolveLevel();
        game.GoOn();
        game.StartLevel();
        game.LoseLevel();
        game.Revive();

        Assert.Empty(stale);
        // Without this the test would also pass if each frame were drawn, and it would prove
        // nothing about those left out.
        Assert.True(leftOut > 60, $"Only {leftOut} frames were left out.");
    }

    [Fact]
    public void In_a_wide_window_the_landscape_goes_on_beside_the_screen_and_a_popup_darkens_it_there()
    {
        const int Width = 108, Height = 233;
        using var folder = new TestFolder();
        // Three widths leave the screen the middle third, columns 108 to 215, so the seams lie at
        // 108 and 216.
        using var game = new PlayedGame(folder.Path, new Vector2Int(3 * Width, Height));
        game.WaitForMenu();
        game.Wait(1);
        var menu = game.TakePicture();
        // A house may end there, but not all that is seen.
        foreach (var edge in (int[])[Width, 2 * Width])
            Assert.InRange(Enumerable.Range(Height / 2, Height / 2).Count(y => Math.Abs(menu[edge - 1, y].G - menu[edge, y].G) > 6), 0, 12);
        // Two heights in the left margin must differ in colour, or a plain filling would pass as
        // landscape.
        Assert.NotEqual(menu[4, Height * 3 / 4], menu[4, Height - 4]);

        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        game.Wait(1);
        var popup = game.TakePicture();
        // Each eighth row is checked near both outer edges: a green of 200 in the menu must fall
        // below 160 under the popup.
        for (var y = 0; y < Height; y += 8) Assert.True(popup[4, y].G < menu[4, y].G * 0.8f && popup[3 * Width - 4, y].G < menu[3 * Width - 4, y].G * 0.8f);
    }

    [Fact]
    public void While_the_player_thinks_nothing_is_drawn_and_no_frame_takes_memory()
    {
        const int Seconds = 10;
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.StartLevel();
        game.TapRightLetter();
        // Lets the movements set off by the tapped letter come to rest before frames are counted.
        game.Wait(5);

        var (drawn, allocating) = (0, 0);
        for (var frame = 0; frame < Seconds * 60; frame++)
        {
            // The counter is read directly around the step, so only what this thread allocates
            // within the frame counts, over 600 frames.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Host.Step();
            if (GC.GetAllocatedBytesForCurrentThread() != before) allocating++;
            if (HasDrawn(game)) drawn++;
        }

        Assert.Equal(0, drawn);
        // On a busy machine, where this takes longer, idle arrays are let go meanwhile and made anew.
        Assert.InRange(allocating, 0, 2);
    }

    [Fact]
    public void A_letter_is_on_the_screen_in_the_frame_that_hears_of_its_key()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, new Vector2Int(540, 1166));
        PlatformOf(game).DrawsFrames = true;
        game.WaitForMenu();
        game.StartLevel();
        game.Wait(1);
        var cell = game.Field.PrimarySelectedCell!;
        var area = cell.Rect.GetBounds();
        // No dark pixel may be there beforehand, so those counted later belong to the letter.
        Assert.Equal(0, CountInk());

        // The key is found by the name of the cell's own solution, whatever its case. Exactly one
        // step follows, so hearing the key and drawing the letter must both happen in it.
        InputState.Current.Send(InputEvent.KeyDown(Enum.Parse<Key>(cell.Data.SymbolData.ResultValue, ignoreCase: true)));
        game.Host.Step();

        Assert.InRange(CountInk(), 50, int.MaxValue);

        // Where the letter stands: above the line, inside of the frame.
        int CountInk()
        {
            var picture = Picture.OfScreen();
            // The cell is measured in units of the interface and the picture in pixels, so both
            // corners are converted before the loops run.
            var from = UiScreen.ToScreen(new(area.XMin + 12, area.Center.Y, 0));
            var to = UiScreen.ToScreen(new(area.XMax - 12, area.YMax - 16, 0));
            var count = 0;
            for (var y = (int)from.Y; y < to.Y; y++)
                for (var x = (int)from.X; x < to.X; x++)
                    if (picture[x, y].R < 128) count++;
            return count;
        }
    }

    static bool HasDrawn(PlayedGame game) => PlatformOf(game).HasDrawn;

    static HeadlessPlatform PlatformOf(PlayedGame game) => (HeadlessPlatform)game.Host.Platform;
}
