/*
 * Thanks the player in a popup with a single button that closes it. The template builds the popup
 * and assigns that button to the panel, which hides itself on a click.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class FeedbackAppliedPanel : UIPanelAnimated
{
    [Wired] internal Button m_closeButton = null!;

    protected override void OnAwake() => m_closeButton.Clicked += () => InvokeHidePanel();
}

sealed class FeedbackAppliedPanelTemplate : Template<FeedbackAppliedPanel>
{
    protected override Node Build(FeedbackAppliedPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("heart-full", Kit.Coral), Kit.Title("rating.thanks"), Kit.MainButton("common.continue", out panel.m_closeButton));
        // Ties BackKey to the same button, so both ways out end in InvokeHidePanel.
        panel.m_closeButton.Node.Add(new BackKey(panel.m_closeButton));
        return root;
    }
}
