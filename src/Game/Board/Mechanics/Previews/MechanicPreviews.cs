/*
 * Builds the node tree that the mechanic previews share and fills in the panel's wired fields on
 * the way. The caller brings the panel, a node that plays the demonstration and the explanation's
 * text; the result holds the panel itself, so it is ready to be shown.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

static class MechanicPreviews
{
    /// <summary>The Librarian speaks where she does in lessons.</summary>
    const float SpeechTop = 1110, Width = 980;

    /// <summary>The demonstration, and below it the Librarian, who says what it shows.</summary>
    public static Node Build(MechanicPreviewPanel panel, Node demonstration, string explanation)
    {
        panel.m_layerOrder = Kit.PopupOrder;
        var way = new Node("Way", rect: UiRect.Box(100, 52))
        {
            (panel.m_tapToContinueRoot = new("Go on", rect: UiRect.Fill())
            {
                Kit.Text("lesson.go_on", 38, FontWeight.Bold, Kit.Teal, UiRect.Fill(right: 44), HorizontalAlignment.Right),
                Kit.Icon("chevron-right", UiRect.Box(40, 40, anchor: Anchor.Right), Kit.Teal),
            }),
        };
        // The speech and the paper box below are both placed from SpeechTop, so a change to it
        // moves them together.
        var speech = TutorialPopupTemplate.Speech(UiRect.Box(Width, 200, 0, SpeechTop, Anchor.Bottom, Anchor.Top), explanation, out panel.m_explanation, way);
        panel.m_explanation.Node.SizedAsBoard("explanation");
        // The initializer runs from top to bottom: m_defaultButton has to be assigned before
        // BackKey takes it. The touch area fills the whole panel, which lets a tap anywhere count.
        return new Node(panel.GetType().Name, rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            Kit.Dim(out _),
            Kit.Box(UiRect.Box(Width, 370, 0, SpeechTop + 36, Anchor.Bottom), Kit.Paper, 48, demonstration),
            speech,
            new Node("Tap", rect: UiRect.Fill())
            {
                new TouchArea(),
                (panel.m_defaultButton = new Button { Transition = ControlTransition.None }),
                new BackKey(panel.m_defaultButton),
            }.With(out panel.m_closeButton),
        }.Animate(panel, new UIAnimationAlpha(0.15f));
    }
}
