/*
 * Builds the fog widget out of three soft bands and gives each the parameters by which it later
 * drifts, stretches and fades. Build hands the bands and the scaled root to the widget, which does
 * the animating; Line makes one band with its resting place and size.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>A flat cloud: thin at its ends, lighter in the middle.</summary>
sealed class CellFogTemplate : Template<CellFogWidget>
{
    static readonly Color s_side = Color.Hex("C9D8D2"), s_middle = Color.Hex("E3ECE9");

    protected override Node Build(CellFogWidget fog)
    {
        (fog.m_selectedColor, fog.m_hintColor) = (Color.Hex("B4CBD6"), Color.Hex("F0DDB0"));
        // The side bands are 44 wide and sit at −6 and 6, so together they span −28 to 28, the 56
        // of the cloud's box. The middle band drifts farther, 26 against 14.
        fog.m_lines =
        [
            Line(-6, new(44, 30), s_side, drift: 14),
            Line(6, new(44, 30), s_side, drift: 14),
            Line(0, new(12, 4), s_middle, drift: 26, glow: 14),
        ];
        var cloud = new Node("Cloud", rect: UiRect.Box(56, 30)) { fog.m_lines.Select(static line => line.Image.Node) };
        // The widget scales and shifts the cloud alone; the outer node is stretched over the cell.
        fog.m_scaleRoot = cloud.Rect!;
        return new Node("Fog", rect: UiRect.Box(66, 132)) { fog, cloud, new MayCover("It hides the number until the letter is found.") };
    }

    static FogLine Line(float x, Vector2 size, Color color, float drift, float glow = 0)
    {
        // Neither the shape nor its group takes raycasts, so the fog does not catch taps meant for
        // the cell.
        var (image, group) = (new Shape { Corners = Corners.Round, Shadow = new(color, default, glow, glow / 2), RaycastTarget = false },
            new CanvasGroup { BlocksRaycasts = false });
        // The node is not kept here, as Build reaches it through the image.
        _ = new Node("Line", rect: UiRect.Box(size.X, size.Y, x)) { group, image };
        // The resting X and size are stored beside the targets so that a reused widget can be put
        // back. A side band goes from 44 by 30 to 59.4 by 18: wider and flatter.
        return new(image, group, color,
            new TweenFadeParameters().Lasting(0.4f, TweenEase.InQuad),
            new TweenAnchorMoveXParameters { TargetPositionX = drift, DefaultPositionX = x }.Lasting(0.4f, TweenEase.OutQuad),
            new TweenSizeDeltaParameters { DefaultSize = size, TargetSize = size * new Vector2(1.35f, 0.6f) }.Lasting(0.4f, TweenEase.OutQuad));
    }
}
