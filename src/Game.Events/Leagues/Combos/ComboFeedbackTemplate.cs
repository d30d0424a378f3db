/*
 * Builds the node tree of a combo praise and wires its parts into the ComboFeedbackWidget. The two
 * ends come before the ribbon and the text comes last, so the ribbon covers the inner parts of the
 * ends and the words lie on top. The length follows the words between 240 and 620, through the
 * rebuilder and the size changer, while the empty tips mark for the bounds keeper where the ends
 * stop.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Layouts;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>A ribbon as long as its words, whose ends are folded behind it, with sparks at both.</summary>
sealed class ComboFeedbackTemplate : Template<ComboFeedbackWidget>
{
    const float Shortest = 240, Longest = 620, Height = 90, Drop = 18, EndWidth = 76, Fold = 26;

    protected override Node Build(ComboFeedbackWidget widget)
    {
        var ground = new Shape { Color = Kit.Plum, Corners = 8, RaycastTarget = false };
        // End also adds its images to the widget's arrays, so it is called just once for each
        // side.
        var (left, right, leftTip, rightTip) = (End(widget, -1), End(widget, 1), Tip(-1), Tip(1));
        widget.m_mainImage = ground;
        widget.m_effectTemplate = Template.Of<ComboSparksTemplate>();
        widget.m_effectPoints = [left, right];
        var text = Kit.Text("", 44, out widget.m_feedbackText, FontWeight.ExtraBold, Color.White, UiRect.Box(100, 60));
        // One line only, so the preferred width is that of the whole phrase.
        widget.m_feedbackText.WordWrap = false;
        text.Add(new SizeFitter { Width = SizeFit.Preferred });
        widget.m_layoutRebuilderWidget = new() { m_rebuildTransforms = [text.Rect!], m_targetTransform = text.Rect };
        // The rect is assigned in the constructor's argument, before the entries below read
        // m_targeTransform.
        return new("Praise", rect: widget.m_targeTransform = UiRect.Box(Shortest, Height))
        {
            widget,
            widget.m_layoutRebuilderWidget,
            new LayoutSizeChangerWidget
            {
                m_rebuilderWidget = widget.m_layoutRebuilderWidget, m_targetTransform = widget.m_targeTransform,
                m_offset = new(80, 0), m_minSize = new(Shortest, Height), m_maxSize = new(Longest, Height),
            },
            (widget.m_boundsKeeper = new() { m_targetTransform = widget.m_targeTransform, m_leftPoint = leftTip.Rect!, m_rightPoint = rightTip.Rect!, m_resetAnchoredPos = false }),
            (widget.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }),
            leftTip,
            rightTip,
            left,
            right,
            new Node("Ribbon", rect: UiRect.Fill()) { ground },
            text,
        };
    }

    /// <summary>How far the ribbon reaches, with its ends.</summary>
    static Node Tip(int side) => new("Tip", rect: UiRect.Box(0, 0, side * (EndWidth - Fold), 0, side < 0 ? Anchor.Left : Anchor.Right, Anchor.Center));

    /// <summary>Drawn for the left side.</summary>
    static Node End(ComboFeedbackWidget widget, int side)
    {
        var (tail, fold) = (Part("ribbon-end"), Part("ribbon-fold"));
        widget.m_sideImages = [.. widget.m_sideImages, tail];
        widget.m_triangleImages = [.. widget.m_triangleImages, fold];
        // The offset is 76 / 2 - 26 = 12 to the side; half the width more, 38, gives the 50 at
        // which Tip stands, and the remaining 26 lie under the ribbon.
        var end = new Node("End", rect: UiRect.Box(EndWidth, Height, side * (EndWidth / 2 - Fold), -Drop, side < 0 ? Anchor.Left : Anchor.Right, Anchor.Center))
        {
            tail,
            new Node("Fold", rect: UiRect.Box(Fold, Drop, 0, 0, Anchor.BottomRight)) { fold },
        };
        // The right end is the left one mirrored: side 1 gives a scale of -1.
        end.LocalScale = new(-side, 1, 1);
        return end;

        static Image Part(string name) => new(Resources.Load<Sprite>(name)) { RaycastTarget = false };
    }
}
