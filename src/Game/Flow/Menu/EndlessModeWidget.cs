using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The way into the endless campaign: the start button, or what stands there while the level is not on the device.</summary>
public sealed class EndlessModeWidget : UIPanelWidget, IEverySecondTickable
{
    [Wired] internal EndlessModeStartButtonWidget m_startButtonWidget = null!;
    [Wired] internal Node m_startButtonRoot = null!;
    [Wired] internal NoEndlessLevelsRootWidget m_noEndlessLevelsRoot = null!;
    internal ManualLayoutGroup? m_layoutGroup;
    internal ChapterCardWidget? m_chapterCard;
    /// <summary>What others put on the button, and how it makes room for them.</summary>
    internal ScreenParts? m_parts;

    readonly CompositeDisposable m_subscriptions = [];

    internal Action<bool> m_makeRoom = static _ => { };

    [Inject] EndlessLevelsCountProvider LevelsCountProvider { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] LevelConfigController LevelConfigController { get; set; } = null!;
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] EndlessModeProvider EndlessModeProvider { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;
    [Inject] QuotesElsewhere Elsewhere { get; set; } = null!;
    [Inject] ITimeModule TimeModule { get; set; } = null!;

    IEnumerable<CampaignButtonPart> ButtonParts => m_parts?.Of<CampaignButtonPart>() ?? [];

    public void StartEndlessMode()
    {
        // A quote elsewhere goes before the campaign, and opening it neither counts an attempt nor
        // sends the event below.
        if (Elsewhere.Next is { } quote)
        {
            quote.Open();
            return;
        }
        var mode = EndlessModeProvider.GetEndlessMode();
        if (mode == ELevelMode.None) return;
        // Comes before the start, because the count skips a level whose save is already marked as
        // started.
        TryIncreaseAttemptsCount();
        AnalyticsProvider.CustomEvent("tap_to_start_main_screen", null, true);
        // The button stays off until the callback answers, so a second tap can't ask for another
        // start meanwhile. After a successful start it remains off until ShowWidget turns it on
        // again.
        m_startButtonWidget.Interactable = false;
        StartLevelManager.TryStartLevel(mode, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            if (isStarted) PoolablePanelsPresenter.HidePanel<EndlessMenuPanel>();
            else m_startButtonWidget.Interactable = true;
        });
    }

    /// <summary>After the campaign's end, events and pictures come while the menu is open.</summary>
    public void EverySecondTick()
    {
        if (!Elsewhere.IsCampaignSolved) return;
        // UpdateState also shows the parts and recalculates the layout, so it runs only when the
        // button's visibility no longer matches HasQuote. The quote's text is refreshed on each
        // tick.
        if (HasQuote != m_startButtonRoot.ActiveSelf) UpdateState();
        m_startButtonWidget.UpdateQuote();
    }

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        SignalBus.Listen<RewardLevelProgressUpdatedSignal>(m_subscriptions, OnRewardLevelProgressUpdated);
    }

    protected override void InternalShow()
    {
        base.InternalShow();
        ShowWidget();
    }

    protected override void InternalHide()
    {
        base.InternalHide();
        // Only input and listeners are switched off here. The button and its parts stay as they
        // are; HideWidget takes them away on deinitialization.
        m_startButtonWidget.Interactable = false;
        Unsubscribe();
    }

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        if (Node.ActiveInHierarchy) HideWidget();
        Unsubscribe();
        m_subscriptions.Clear();
    }

    void ShowWidget()
    {
        // Showing twice without hiding would otherwise subscribe UpdateState and the button's
        // listener a second time.
        Unsubscribe();
        Terms.Changed.Add(OnLocalizeEvent);
        TimeModule.AddSecondsLoop(this);
        LevelsCountProvider.OnLevelCountChanged += UpdateState;
        m_noEndlessLevelsRoot.BundleLoadedEvent += UpdateState;
        m_startButtonWidget.AddListener(StartEndlessMode);
        m_startButtonWidget.Interactable = true;
        m_startButtonWidget.ShowWidget();
        // What is on the device needs no attempt to fetch it: the button is there at once, and nothing flashes up before it.
        if (HasQuote) UpdateState();
        else OnLocalizeEvent();
    }

    void HideWidget()
    {
        m_startButtonRoot.ActiveSelf = false;
        m_startButtonWidget.HideWidget();
        m_noEndlessLevelsRoot.HideWidget();
        foreach (var part in ButtonParts) part.Hide();
    }

    void Unsubscribe()
    {
        Terms.Changed.Remove(OnLocalizeEvent);
        TimeModule.RemoveSecondsLoop(this);
        LevelsCountProvider.OnLevelCountChanged -= UpdateState;
        m_noEndlessLevelsRoot.BundleLoadedEvent -= UpdateState;
        m_startButtonWidget.RemoveListener(StartEndlessMode);
    }

    /// <summary>In the campaign, or after its end anywhere else.</summary>
    bool HasQuote => LevelsCountProvider.EndlessLevelsExists || Elsewhere.Next is not null;

    /// <summary>
    /// The reward signal can lead here while the widget is hidden, which is why the button parts
    /// are shown only if IsShown.
    /// </summary>
    void UpdateState()
    {
        var isLoaded = HasQuote;
        m_startButtonRoot.ActiveSelf = isLoaded;
        if (isLoaded)
        {
            m_chapterCard?.ShowWidget();
            if (IsShown)
                foreach (var part in ButtonParts) part.Show(m_makeRoom);
            m_noEndlessLevelsRoot.HideWidget();
        }
        else m_noEndlessLevelsRoot.ShowWidget();
        m_layoutGroup?.Recalculate();
    }

    /// <summary>The levels of another language are other levels.</summary>
    void OnLocalizeEvent()
    {
        m_startButtonRoot.ActiveSelf = false;
        m_noEndlessLevelsRoot.ShowWidget();
        m_layoutGroup?.Recalculate();
    }

    void OnRewardLevelProgressUpdated(RewardLevelProgressUpdatedSignal signal)
    {
        if (signal is { LevelMode: ELevelMode.Endless, IsEventProgressUpdated: false }) UpdateState();
    }

    /// <summary>Counts the attempt, unless the player goes on with one that is counted.</summary>
    void TryIncreaseAttemptsCount()
    {
        var storage = EndlessStorageModel.Data;
        // The flag keeps repeated taps from counting twice: with a count of 4, the first tap makes
        // it 5 and sets the flag, and the next one returns here. Without level data nothing is
        // counted.
        if (storage.AttemptsCountIncreased || LevelConfigController.GetCurrentLevelData(ELevelMode.Endless) is not { } level) return;
        if (SaveLevelsController.GetSaveLevelData(level.GetLevelId()) is { LevelStarted: true }) return;
        storage.AttemptsCountIncreased = true;
        storage.AttemptsCount++;
        EndlessStorageModel.Save();
    }
}
