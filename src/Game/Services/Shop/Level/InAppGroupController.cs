/*
 * Decides whether the hint offer stands on the level's screen. ShowElement and each report of
 * changed hints lead to UpdateButton, which wants zero hints, leave from the tutorial provider and
 * no tutorial running. Reports count only between ShowElement and HideElement, which m_isInLevel
 * remembers, and only while the component is enabled.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>Brings the offer on the screen of a level: once the player has learnt the game, and only while the hints are used up.</summary>
public sealed class InAppGroupController : UiComponent, IGamePanelElement
{
    [Wired] internal UIButtonWidget m_hintButton = null!;

    readonly CompositeDisposable m_subscriptions = [];
    bool m_isInLevel;

    [Inject] ITutorialProvider TutorialProvider { get; set; } = null!;
    [Inject] HintStorageModel HintStorageModel { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) { }
    public void DeInitializeGamePanelElement() { }
    /// <summary>
    /// The value assigned is also the argument, so the flag and the button's Interactable become
    /// true together.
    /// </summary>
    public void ShowElement() => UpdateButton(m_isInLevel = true);

    /// <summary>It fades with the other buttons, and sells nothing meanwhile.</summary>
    public void HideElement() => m_isInLevel = m_hintButton.Interactable = false;

    protected override void OnEnabled()
    {
        HintStorageModel.OnHintsCountChanged += OnHintsCountChanged;
        SignalBus.Listen<HintSpendSignal>(m_subscriptions, OnHintsCountChanged);
        SignalBus.Listen<HintClaimedSignal>(m_subscriptions, OnHintsCountChanged);
    }

    protected override void OnDisabled()
    {
        // Both kinds of subscription end here, or enabling the component again would have it
        // called twice for one change.
        HintStorageModel.OnHintsCountChanged -= OnHintsCountChanged;
        m_subscriptions.Clear();
    }

    void OnHintsCountChanged()
    {
        // The present state is passed on, not true: the button locks itself during a purchase, and
        // a change of hints meanwhile must not unlock it.
        if (m_isInLevel) UpdateButton(m_hintButton.Interactable);
    }

    void UpdateButton(bool isInteractable)
    {
        m_hintButton.Interactable = isInteractable;
        if (HintStorageModel.Data.HintCount == 0 && TutorialProvider.CanShowInAppShowButton() && !TutorialProvider.IsTutorial()) m_hintButton.ShowWidget();
        else m_hintButton.HideWidget();
    }
}
