using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

/// <summary>The result of a duel, won or lost.</summary>
public sealed class DuelTowersWinPanel : UiPanelAnimated<BaseWinPanelPanelData>
{
    const string WinScreenEventName = "win_screen_ui";

    [Wired] internal UIButtonWidget m_nextButton = null!;
    [Wired] internal DuelTowersWinProgressPlayerWidget m_playerProgressWidget = null!;
    [Wired] internal DuelTowersWinProgressBotWidget m_botProgressWidget = null!;
    [Wired] internal DuelTowersEventProgressBarWidget m_duelTowersEventProgressBar = null!;
    [Wired] internal ResultPopupButtonsBlockWidget m_buttonsBlockWidget = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Glyphora m_headerText = null!;
    [Wired] internal Node m_flags = null!;
    internal string m_winNextButtonKey = "Next Duel", m_loseNextButtonKey = "Continue";

    readonly CancellationTokenSource m_shown = new();
    ResultElements m_elements = null!;
    int m_playerPoints;
    bool m_isLeaving;

    public bool IsWin { get; private set; }

    /// <summary>Everything has been shown, or has failed to.</summary>
    public bool IsAllAnimationsPlayed { get; private set; }

    [Inject] DuelTowersEventController Duel { get; set; } = null!;
    [Inject] DuelTowersLifetimeController Lifetime { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] ILevelExit LevelExit { get; set; } = null!;
    [Inject] IAfterWinStep[] AfterWinSteps { get; set; } = [];
    [Inject] IWinPanelElementsContainer ElementsContainer { get; set; } = null!;

    public override void ShowPanel(bool showInstant) => ShowAsync(showInstant).Forget();

    public override void HidePanel(bool hideInstant)
    {
        m_shown.Cancel();
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }

    /// <summary>Leaves at once: for those who play by themselves.</summary>
    public void EmulationNextClick() => ReturnToTowers();

    async Task ShowAsync(bool showInstant)
    {
        // It exists already, but is to be seen only after the advertisement.
        (m_canvasGroup.Alpha, m_elements) = (0, new(ElementsContainer));
        m_buttonsBlockWidget.SetInteractable(false);
        Log.Try(Prepare);
        GameStateProvider.EnterResult();
        await ShowInterstitial(EInterstitialShowPlacement.BeforeWinScreen);
        base.ShowPanel(showInstant);
        Subscribe(m_nextButton.EventButtonClick, _ => OnStartExitToMenu().Forget(), SubscriptionStage.Show);
        try
        {
            await PlayRevealAnimation(m_shown.Token);
        }
        finally
        {
            // Whatever went wrong, the player can go on.
            m_buttonsBlockWidget.ShowAtOnce();
            IsAllAnimationsPlayed = true;
        }
    }

    void Prepare()
    {
        (IsWin, m_playerPoints) = (Data!.Level.IsWon, Duel.PlayerPointsCount.CurrentValue);
        m_playerProgressWidget.Initialize(m_playerPoints, IsWin);
        m_botProgressWidget.Initialize(Duel.BotPointsCount.CurrentValue, !IsWin);
        if (IsWin) m_duelTowersEventProgressBar.PrepareForAnimation();
        else m_duelTowersEventProgressBar.Initialize();
        m_headerText.SetText(Terms.Translate(IsWin ? "duel.won" : "duel.lost"));
        m_flags.ActiveSelf = IsWin;
        var hasNext = IsWin && Events.GetEventById(Lifetime.EventId)?.IsEventCompleted() == false;
        m_nextButton.SetText(Terms.Translate(hasNext ? m_winNextButtonKey : m_loseNextButtonKey));

        SendScreenAnalytics("show");
        Duel.ResetLevelBot();
    }

    async Task PlayRevealAnimation(CancellationToken token)
    {
        var reveal = new Sequence(this).Append(m_headerText.Node.Swell(1.1f)).Join(m_flags.ScaleYTo(1, 0.4f).SetEase(TweenEase.OutBack))
            .Join(m_playerProgressWidget.PlayResultAnimation()).Join(m_botProgressWidget.PlayResultAnimation());
        if (IsWin) reveal = reveal.Join(m_duelTowersEventProgressBar.PlayProgressAnimation(delay: 0.7f));
        await reveal.WaitAsync(token);
        m_buttonsBlockWidget.SetInteractable(true);
        await m_buttonsBlockWidget.ShowWidget();
        token.ThrowIfCancellationRequested();
        await m_elements.Show();
    }

    async Task OnStartExitToMenu()
    {
        if (m_isLeaving) return;
        m_isLeaving = true;
        try
        {
            SendScreenAnalytics("continue");
            await m_elements.Show();
            if (!IsWin || await AfterWinSteps.ShowAll()) await ShowInterstitial(EInterstitialShowPlacement.NextLevel);
        }
        finally
        {
            ReturnToTowers();
        }
    }

    void ReturnToTowers()
    {
        InvokeHidePanel();
        Log.Try(LevelExit.OnReturnToMenu);
        UIManager.HidePanel<DuelTowersGamePanel>();
        Panels.ShowEventPanel(DuelTowersConstants.EventName, Lifetime.EventId);
    }

    /// <summary>One that fails is over: the player must see the result, and get away from it.</summary>
    Task ShowInterstitial(EInterstitialShowPlacement placement)
    {
        var closed = new TaskCompletionSource();
        try
        {
            Ads.InterstitialAdsModule.ShowInterstitial(placement, ELevelMode.DuelTowers, () => closed.TrySetResult());
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
            closed.TrySetResult();
        }
        return closed.Task;
    }

    void SendScreenAnalytics(string action)
    {
        if (!IsWin) Analytics.SendFailScreenUiEvent(action);
        else Analytics.CustomEvent(WinScreenEventName, new() { ["action"] = action, ["type"] = "default", ["event_id"] = Lifetime.EventId, ["qty"] = m_playerPoints });
    }
}
