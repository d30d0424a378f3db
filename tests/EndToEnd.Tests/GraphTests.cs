/*
 * Opens the debug graph panel with two curves, picks one from its list, brings both back and
 * closes it. What is checked are the labels of the scale, the points that are really drawn and the
 * number of curves on show.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class GraphTests
{
    [Fact]
    public void Curves_stay_inside_their_frame_and_can_be_seen_one_at_a_time()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Container.Resolve<UIManager>().ShowPanel<GraphUIPanel>(new GraphPanelData
        {
            MaxX = 1, MaxY = 2000, Curves = [new("Even", x => 2000 * x, Kit.Teal), new("Wild", x => 3000 * MathF.Sin(8 * x), Kit.Coral)],
        });
        game.Wait(0.5);
        var panel = PlayedGame.Find<GraphUIPanel>()!;
        // The maximum of 2000 is split into five steps of 400, and from a thousand on the labels
        // are shortened, 1200 to 1.2K.
        Assert.Equal(["0", "400", "800", "1.2K", "1.6K", "2K"], panel.m_scalesY.Select(label => label.RawText.ToString()));

        game.Tap(panel.m_dropdown.m_openButton.Node);
        game.Wait(0.5);
        game.Tap(Scene.FindAll<DropdownAnimatedItem>()[1].Node);
        // One renderer means the other curve is hidden. "Wild" swings between -3000 and 3000, so
        // its points have to be cut off at 0 and at the full height.
        var points = Assert.Single(Scene.FindAll<GraphCurveRenderer>()).m_lineRenderer.Points;
        Assert.Equal((0, panel.m_graphArea.Height), (points.Min(point => point.Y), points.Max(point => point.Y)));

        game.Tap(panel.m_showAllCurvesButton.Node);
        Assert.Equal(2, Scene.FindAll<GraphCurveRenderer>().Count);
        game.Tap(panel.m_closeButton.Node);
        game.WaitForMenu();
        Assert.Empty(game.Errors);
    }
}
