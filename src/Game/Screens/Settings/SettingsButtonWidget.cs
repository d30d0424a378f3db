/*
 * Opens the settings panel at a press and hands it the two flags set on this button. A signal can
 * switch the button on and off for as long as it lives.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Opens the settings, unless a lesson wants the player's attention.</summary>
public sealed class SettingsButtonWidget : UIAnimatedButtonWidget
{
    /// <summary>Up to this level a lesson keeps nobody.</summary>
    const int LastFreeLevel = 3;

    internal bool m_isLevelState, m_isLanguageChangeAvailable = true;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] TutorialManager TutorialManager { get; set; } = null!;
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        SignalBus.Listen<SettingsButtonEnabledStatusSignal>(m_subscriptions, OnEnabledStatus);
    }

    protected override void OnDestroyed()
    {
        // Clearing also disposes the subscription, so no signal reaches a destroyed button.
        m_subscriptions.Clear();
        base.OnDestroyed();
    }

    protected override void Button_OnClick()
    {
        // With a lesson active or waiting, level 3 still opens the settings and level 4 doesn't.
        // The test stands before the base call, so a refused press doesn't get that far either.
        if ((TutorialManager.IsTutorialActive || TutorialManager.HasTutorialsToShow) && EndlessStorageModel.CurrentLevelNumber > LastFreeLevel) return;
        base.Button_OnClick();
        UIManager.ShowPanel<SettingsPanel>(new SettingsPanelData { IsLevelState = m_isLevelState, IsLanguageChangeAvailable = m_isLanguageChangeAvailable });
    }

    void OnEnabledStatus(SettingsButtonEnabledStatusSignal signal) => Interactable = signal.IsEnabled;
}
