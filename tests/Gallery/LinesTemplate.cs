/*
 * Draws the same six points four times with UILine, varying the smoothing, the width and the share
 * of the line that is drawn.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Gallery;

sealed class LinesPage : UiComponent;

/// <summary>Lines through points, straight and smooth, drawn in part or whole.</summary>
sealed class LinesTemplate : Template<LinesPage>
{
    protected override Node Build(LinesPage page) => new("Lines", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.Paper },
        Line(700, isSmooth: false, width: 30, ratio: 1),
        Line(200, isSmooth: true, width: 30, ratio: 1),
        Line(-300, isSmooth: true, width: 14, ratio: 0.6f),
        Line(-800, isSmooth: false, width: 4, ratio: 0.8f),
    };

    static Node Line(float y, bool isSmooth, float width, float ratio) => new("Line", rect: UiRect.Box(900, 400, 0, y))
    {
        new UILine
        {
            // The last three points make a level stretch and then a drop of 240 at x = 400, a
            // right angle when not smoothed. An EndRatio below 1 ends the line before the last
            // point.
            Points = [new(-400, -100), new(-200, 150), new(0, -100), new(150, 120), new(400, 120), new(400, -120)], IsSmooth = isSmooth, Width = width, EndRatio = ratio,
            Color = Kit.Teal,
        },
    };
}
