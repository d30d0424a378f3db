/*
 * Lets a player start a level of one mode, which the subclass names, and swaps the start button
 * for a replacement while LevelsExists is false. A press runs through CanStartLevel to the start
 * manager, whose answer ends in OnLevelStarted or OnStartRefused. Listeners are attached while the
 * widget is enabled, and UpdateState runs again when a bundle has loaded or the language changes.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The way into the levels of an event: its start button, or what stands there while they are not on the device.</summary>
public abstract class BaseEventLevelModeWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_startButtonWidget = null!;
    [Wired] internal NoLevelsRootBaseWidget m_noLevelsRootBaseWidget = null!;

    readonly CompositeDisposable m_subscriptions = [];

    public event Action? OnLevelStarted, OnStateUpdated;

    /// <summary>The player has no life left, for one.</summary>
    public event Action? OnStartRefused;

    [Inject] SignalBus Signals { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;

    public abstract ELevelMode LevelMode { get; }

    public abstract bool LevelsExists();

    /// <summary>
    /// UpdateState comes last because it has the final word on the button: showing it first would
    /// otherwise leave it visible without levels.
    /// </summary>
    public void ShowWidget()
    {
        Node.ActiveSelf = true;
        m_startButtonWidget.ShowWidget();
        UpdateState();
    }

    public void HideWidget()
    {
        m_startButtonWidget.HideWidget();
        m_noLevelsRootBaseWidget.HideWidget();
        Node.ActiveSelf = false;
    }

    public void SetInteract(bool isInteractable) => m_startButtonWidget.Interactable = isInteractable;

    public void TryStartLevel()
    {
        if (!CanStartLevel())
        {
            OnStartRefused?.Invoke();
            return;
        }
        // Locked before the call, so a second press can't ask again while the answer is pending,
        // and an answer given at once is not overwritten.
        SetInteract(false);
        StartLevelManager.TryStartLevel(LevelMode, EInterstitialShowPlacement.StartLevel, OnAnswer, skipInterstitial: !CanShowInterstitial());

        void OnAnswer(bool isStarted)
        {
            // A refusal unlocks the button; after a start it stays locked until someone calls
            // SetInteract.
            SetInteract(!isStarted);
            // The subclass hook runs before the listeners of OnLevelStarted.
            if (isStarted) OnStarting();
            (isStarted ? OnLevelStarted : OnStartRefused)?.Invoke();
        }
    }

    protected virtual bool CanStartLevel() => true;

    /// <summary>Nothing stands between the player and the level any more.</summary>
    protected virtual void OnStarting() { }

    protected virtual bool CanShowInterstitial() => true;

    protected override void OnEnabled()
    {
        m_startButtonWidget.AddListener(TryStartLevel);
        m_noLevelsRootBaseWidget.BundleLoadedEvent += UpdateState;
        Signals.Listen<LanguageChangedSignal>(m_subscriptions, UpdateState);
    }

    protected override void OnDisabled()
    {
        m_startButtonWidget.RemoveListener(TryStartLevel);
        m_noLevelsRootBaseWidget.BundleLoadedEvent -= UpdateState;
        // Clear, not Dispose: a disposed CompositeDisposable would drop the subscriptions made at
        // the next enabling.
        m_subscriptions.Clear();
    }

    void UpdateState()
    {
        // Sets the button's node and keeps the answer, so exactly one of the two branches follows
        // from a single query.
        var exists = m_startButtonWidget.Node.ActiveSelf = LevelsExists();
        if (exists) m_noLevelsRootBaseWidget.HideWidget();
        else m_noLevelsRootBaseWidget.ShowWidget();
        OnStateUpdated?.Invoke();
    }
}
