/*
 * Builds the nodes of a hint fade panel and fills the panel's widget fields on the way. The
 * generic template serves panels derived from HintFadePanel, each under its own type name; the
 * sealed one builds the plain panel. The message comes after the fade among the children, and its
 * popup gets its references from Message.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class HintFadePanelTemplate : HintFadePanelTemplate<HintFadePanel>;

abstract class HintFadePanelTemplate<T> : Template<T> where T : HintFadePanel, new()
{
    protected override Node Build(T panel)
    {
        // One above Kit.ScreenOrder, to keep the fade apart from what is layered at that order
        // itself.
        panel.m_layerOrder = Kit.ScreenOrder + 1;
        panel.m_panelAnimation = new UIAnimationAlpha(0.15f);
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            (panel.m_fadeWidget = Template.Of<TutorialFadeWidgetTemplate>().Create()).Node,
            Message(panel.m_popupWidget = new()),
        };
    }

    static Node Message(TutorialPopupWidget popup)
    {
        popup.m_updatePosition = false;
        var words = Kit.Text("", 42, out popup.m_messageText, FontWeight.SemiBold, rect: UiRect.Box(760, 60));
        words.Add(new SizeFitter { Height = SizeFit.Preferred });
        var bubble = new Node("Bubble", rect: UiRect.Box(1010, 120, 0, -52, Anchor.Top))
        {
            new Shape { Color = Kit.CardColor, Corners = 36 },
            new ColumnLayout { Padding = new(50, 32, 50, 32), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            words,
        };
        // Needs the finished bubble, whose height follows its text, so this can't move above the
        // bubble's creation.
        popup.m_rebuildTransfoms = [bubble.Rect!];
        return new("Message", rect: UiRect.Fill())
        {
            popup,
            (popup.m_canvasGroup = new CanvasGroup { Alpha = 0 }),
            (popup.m_popupRootTransform = bubble),
            (popup.m_tapToContinueRoot = new("Tap", active: false, rect: UiRect.Fill()) { new TouchArea(), (popup.m_tapToContinueButton = new Button()) }),
        };
    }
}
