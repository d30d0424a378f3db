/*
 * Covers the screen with an animated panel and reports through the data's callback once its state
 * is Show. ShowPanel reports at once if the base call already ended in that state, otherwise a
 * task waits for it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <param name="onShowed">Called once the panel covers the screen.</param>
public sealed class GameplayLoadingPanelData(Action? onShowed = null) : UIPanelData
{
    public Action? OnShowed => onShowed;
}

/// <summary>What the player sees between a menu and a level.</summary>
public sealed class GameplayLoadingPanel : UiPanelAnimated<GameplayLoadingPanelData>
{
    [Wired] internal GameplayLoadingWidget m_loadingWidget = null!;
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_layoutGroup.Recalculate();
        m_loadingWidget.ShowWidget();
        if (State == PanelState.Show) Data?.OnShowed?.Invoke();
        else TellWhenShown().Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        // Ends the widget's tweens before the panel starts to hide.
        m_loadingWidget.HideWidget();
        base.HidePanel(hideInstant);
    }

    async Task TellWhenShown()
    {
        // The wait carries DestroyToken, so it does not outlive the panel.
        await Wait.Until(() => State == PanelState.Show, DestroyToken);
        Data?.OnShowed?.Invoke();
    }
}
