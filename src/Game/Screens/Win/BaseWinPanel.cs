using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Screens;

/// <summary>
/// The result of a won level: the saying is shown whole, with what it brought, and one way on. Nothing is given here: all of it is the player's
/// since the last letter. Each level mode has one derived from this.
/// </summary>
public abstract partial class BaseWinPanel : UiPanelAnimated<BaseWinPanelPanelData>
{
    [Wired] internal Node m_aDefaultButtonsBlock = null!;
    [Wired] internal UIButtonWidget m_aDefaultNextButton = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ResultItemWidget m_headerWidget = null!;
    [Wired] internal BaseQuoteBlockWidget m_quoteBlockWidget = null!;
    [Wired] internal ResultPopupButtonsBlockWidget m_buttonsBlockWidget = null!;
    [Wired] internal FinisherContainerWidget m_finisherContainerWidget = null!;
    [Wired] internal ResultPopupProgressWidget m_resultPopupProgressWidget = null!;
    /// <summary>Goes once a way on was chosen: what was won may fly to where it is.</summary>
    internal Node? m_wayBack;

    bool m_isCollected;
    /// <summary>Who has watched a video for a reward is not interrupted again on the way out.</summary>
    bool m_canShowInterstitial = true;
    ResultElements m_elements = null!;

    /// <summary>A next or reward button was pressed; no other counts.</summary>
    protected bool IsCollected => m_isCollected || m_resultMultiplierWidget.IsPaying;

    /// <summary>Cancelled when the panel hides.</summary>
    protected CancellationTokenSource? CancellationTokenSource { get; private set; }

    /// <summary>Everything has been shown, or has failed to.</summary>
    public bool IsAllAnimationsPlayed { get; private set; }

    public abstract ELevelMode LevelMode { get; }

    /// <summary>Stays readable while the panel goes.</summary>
    public SolvedLevel Level { get; private set; } = null!;
    public BaseLevelData LevelData => Level.Data;

    /// <summary>How the level stood at its end, for the analytics.</summary>
    protected Parameters LevelStatisticsParameters => Level.Statistics;

    [Inject] protected GameModel GameModel { get; private set; } = null!;
    [Inject] protected AnalyticsProvider Analytics { get; private set; } = null!;
    [Inject] protected IRaycastBlockerService RaycastBlockerService { get; private set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] IPopupAllowance Allowance { get; set; } = null!;
    [Inject] ILevelExit LevelExit { get; set; } = null!;
    [Inject] IAfterWinStep[] AfterWinSteps { get; set; } = [];
    [Inject] IWinPanelElementsContainer ElementsContainer { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        Level = Data!.Level;
    }

    public override void ShowPanel(bool showInstant) => ShowAsync(showInstant).Forget();

    public override void HidePanel(bool hideInstant)
    {
        m_headerWidget.HideWidget();
        m_quoteBlockWidget.HideWidget(immediately: false);
        m_buttonsBlockWidget.HideWidget();
        m_aDefaultNextButton.RemoveListener(OnNextButtonClick);
        m_rewardButton.RemoveListener(OnNextButtonClick);
        CancellationTokenSource?.Cancel();
        CancellationTokenSource = null;
        base.HidePanel(hideInstant);
    }

    /// <summary>Leaves at once, without rewards: for those who play by themselves.</summary>
    public virtual void EmulationNextClick() => ReturnToMenu();

    protected abstract void ShowMenuScreen();

    protected abstract void HideGamePanel();

    protected virtual void Prepare()
    {
        CancellationTokenSource = new();
        (IsAllAnimationsPlayed, m_elements) = (false, new(ElementsContainer));
        m_canShowInterstitial = true;
        GameModel.SessionData.IsSessionWin = true;
        Analytics.CustomEvent("game_result_screen", new(LevelStatisticsParameters) { ["state"] = "win_screen" }, trackDefaultParams: false);
        m_resultPopupProgressWidget.Prepare(LevelData, Level.FromDebug);
        m_quoteBlockWidget.Prepare(Level);
        PrepareButtonsState();
    }

    protected virtual void PrepareButtonsState()
    {
        m_resultCurrencyWidget.Initialize(LevelData, AttemptsCountProvider.GetAttemptsCountCount());
        if (m_resultCurrencyWidget.HasAnyCurrencyItems()) ShowRewardButtonsBlock();
        else ShowDefaultButtonsBlock();
        m_buttonsBlockWidget.HideWidget();
    }

    protected virtual async Task PlayRevealAnimation()
    {
        try
        {
            var revealing = Reveal();
            await RaycastBlockerService.BlockDuring(Task.WhenAny(revealing, WaitForHurry()));
            if (revealing.IsCompleted) await revealing;
            else revealing.Forget();
            if (IsDestroyed) return;
            await ShowButtonsBlock();
            await m_elements.Show();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, this);
        }
        finally
        {
            // Whatever went wrong, the player can go on.
            m_buttonsBlockWidget.ShowAtOnce();
            IsAllAnimationsPlayed = true;
        }

        // Who presses something wants to go on: the buttons come, and the rest plays beside them.
        async Task WaitForHurry()
        {
            await Wait.Until(() => GameModel.SessionData.IsInHurry || InputState.Current.WentDownAnywhere, DestroyToken);
            GameModel.SessionData.IsInHurry = false;
        }

        async Task Reveal()
        {
            await m_quoteBlockWidget.ShowWidget();
            await m_resultPopupProgressWidget.PlayProgressAnimation();
            if (!IsDestroyed) await m_finisherContainerWidget.TryShowFinisher();
        }
    }

    /// <summary>They can be pressed while they arrive.</summary>
    protected virtual Task ShowButtonsBlock() => m_buttonsBlockWidget.ShowWidget();

    protected virtual void ShowDefaultButtonsBlock()
    {
        m_aDefaultButtonsBlock.ActiveSelf = true;
        m_aDefaultNextButton.AddListener(OnNextButtonClick);
        m_aDefaultNextButton.ShowWidget();
    }

    protected virtual void OnNextButtonClick()
    {
        if (IsCollected) return;
        m_isCollected = true;
        ClaimAndLeave(m_resultCurrencyWidget.PlayClaimAnimation).Forget();
    }

    protected virtual Task ShowInterstitial(EInterstitialShowPlacement showPlacement)
    {
        if (!CanShowInterstitial(showPlacement)) return Task.CompletedTask;
        var closed = new TaskCompletionSource();
        AdsModule.InterstitialAdsModule.ShowInterstitial(showPlacement, LevelMode, () => closed.TrySetResult());
        return closed.Task;
    }

    /// <summary>On the way out it takes the place of whatever else would come before the next level.</summary>
    protected virtual bool CanShowInterstitial(EInterstitialShowPlacement showPlacement) =>
        showPlacement != EInterstitialShowPlacement.NextLevel || m_canShowInterstitial && Allowance.HasRoom;

    protected virtual async Task OnStartExitToMenu()
    {
        try
        {
            await m_elements.Show();
            if (await AfterWinSteps.ShowAll()) await ShowInterstitial(EInterstitialShowPlacement.NextLevel);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
        ReturnToMenu();
    }

    void ReturnToMenu()
    {
        InvokeHidePanel();
        try
        {
            LevelExit.OnReturnToMenu();
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
        HideGamePanel();
        ShowMenuScreen();
    }

    async Task ShowAsync(bool showInstant)
    {
        // It exists already, but is to be seen only after the advertisement.
        m_canvasGroup.Alpha = 0;
        try
        {
            Prepare();
            GameStateProvider.EnterResult();
            await ShowInterstitial(EInterstitialShowPlacement.BeforeWinScreen);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
            // It may have failed before there was a way on.
            if (!m_rewardsBlock.ActiveSelf && !m_aDefaultButtonsBlock.ActiveSelf) ShowDefaultButtonsBlock();
        }
        base.ShowPanel(showInstant);
        await PlayRevealAnimation();
    }
}

/// <summary>The result in a mode that has levels of its own.</summary>
public abstract class CustomModeWinPanel : BaseWinPanel;
