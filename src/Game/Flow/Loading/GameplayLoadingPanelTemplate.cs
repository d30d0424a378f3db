/*
 * Builds the node tree of the loading panel and fills the wired fields of the panel, its widget
 * and the dot animation. The words and their dots are two labels in one horizontal layout group.
 * Panel and widget share that group: the panel recalculates it on showing, the widget after each
 * new text.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

sealed class GameplayLoadingPanelTemplate : Template<GameplayLoadingPanel>
{
    const float DotSize = 120, TextSize = 44;

    protected override Node Build(GameplayLoadingPanel panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.CoverOrder, new UIAnimationAlpha(0.2f));
        var widget = panel.m_loadingWidget = new GameplayLoadingWidget();
        panel.m_layoutGroup = widget.m_manualLayoutGroup = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center };
        widget.m_dotImage = new Shape { Color = Kit.Teal, Corners = Corners.Round, RaycastTarget = false };

        var text = Kit.Text("", TextSize, out widget.m_subTitleText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 60));
        // It is as wide as its words only after the first frame.
        widget.m_subTitleText.WordWrap = false;
        // Only the width follows the words; the layout group can then place the dots right behind
        // them.
        text.Add(new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.Fixed });
        // As wide as all dots: the text stands still while they come.
        var dots = Kit.Text("", TextSize, out var dotsText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(50, 60), HorizontalAlignment.Left);
        // This label gets dots only, one more every 0.3 seconds, up to the component's default of
        // three. The widget sets the words in the neighbouring label.
        dots.Add(widget.m_textDotAnimation = new TextDotAnimation { m_targetText = dotsText, m_hasLocalizedText = false, m_delayBetweenDots = 0.3f });

        // The widget slides and fades the inner Move node, while the Subtitle row around it keeps
        // its place as the point the offsets count from.
        return new("GameplayLoadingPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            new Node("Loading", rect: UiRect.Fill())
            {
                widget,
                (widget.m_canvasGroup = new CanvasGroup()),
                new Node("Dot", rect: UiRect.Box(DotSize, DotSize, 0, 60)) { widget.m_dotImage },
                new Node("Subtitle", rect: UiRect.Row(80, -110, 0.5f))
                {
                    new Node("Move", rect: widget.m_subTitleRectTransform = UiRect.Fill())
                    {
                        (widget.m_subTitleCanvasGroup = new CanvasGroup()),
                        panel.m_layoutGroup,
                        text,
                        dots,
                    },
                },
            },
        };
    }
}
