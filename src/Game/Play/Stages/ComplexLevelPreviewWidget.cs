/*
 * Turns its node on for a complex level and lets the preview animation play. For any other level
 * it turns the node off and returns a finished task, so a caller can await both cases alike. A tap
 * skips the animation but leaves this node on until HideWidget.
 */
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>Shows the title of a level of several stages. A tap sends it away at once.</summary>
public sealed class ComplexLevelPreviewWidget : UiComponent
{
    [Wired] internal ComplexStartLevelPreviewAnimation m_previewAnimation = null!;
    [Wired] internal Button m_skipButton = null!;

    public Task ShowWidget(BaseLevelData levelData, ELevelPreviewTrigger trigger)
    {
        Node.ActiveSelf = levelData.GetCurrentLevelVariant()?.IsComplexLevel() == true;
        return Node.ActiveSelf ? m_previewAnimation.ShowWidget(levelData) : Task.CompletedTask;
    }

    public void HideWidget() => Node.ActiveSelf = false;
    public void OnSkipClick() => m_previewAnimation.Skip();

    protected override void OnAwake() => m_skipButton.Clicked += OnSkipClick;
}
