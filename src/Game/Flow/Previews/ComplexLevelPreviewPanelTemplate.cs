/*
 * Builds the nodes of the stages preview and wires the panel to its widget. One button serves as
 * the widget's skip button, the panel's default button and the target of the back key, so all
 * three end the preview alike.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

sealed class ComplexLevelPreviewPanelTemplate : Template<ComplexLevelPreviewPanel>
{
    protected override Node Build(ComplexLevelPreviewPanel panel)
    {
        var skip = new Button { Transition = ControlTransition.None };
        var widget = panel.m_complexLevelPreviewWidget = new() { m_previewAnimation = new(), m_skipButton = skip };
        (panel.m_layerOrder, panel.m_defaultButton) = (Kit.PopupOrder, skip);
        return new("ComplexLevelPreviewPanel", rect: UiRect.Fill())
        {
            panel,
            new Node("Preview", rect: UiRect.Fill()) { widget, new TouchArea(), skip, new BackKey(skip), widget.m_previewAnimation.Build("play.stages") },
        };
    }
}
