using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Marks panels that offer to go on with a lost level.</summary>
public interface IRevivePanel;

public sealed class DefaultRevivePopupPanelData(BaseEndgameController endgameController, FieldCounterController fieldCounterController) : UIPanelData
{
    public BaseEndgameController EndgameController => endgameController;
    public FieldCounterController FieldCounterController => fieldCounterController;
}

/// <summary>Lets the player decide about a lost level: go on, begin anew, or leave. Whoever closes the game instead is asked again.</summary>
public abstract class OutOfMistakesPopupPanel : UiPanelAnimated<DefaultRevivePopupPanelData>, IRevivePanel, IGameplayPauseElement
{
    /// <summary>Watches a video to go on.</summary>
    [Wired] internal UIButtonWidget m_rewardButton = null!;
    [Wired] internal UIButtonWidget m_noThanksButton = null!, m_menuButton = null!;
    /// <summary>Goes on by a booster.</summary>
    [Wired] internal UIButtonWidget m_freeReviveButton = null!;
    internal ManualLayoutGroup? m_manualLayoutGroup;
    [Wired] internal Glyphora m_headerText = null!;
    [Wired] internal CanvasGroup m_whole = null!;
    [Wired] internal ReviveWidget m_reviveWidget = null!;
    /// <summary>Put around what the revive restores.</summary>
    internal UiRect? m_maskRoot;
    [Wired] internal FailStatsWidget m_failStatsWidget = null!;
    internal string m_rewardedRevivePlacement = "revive_level";

    IDefeatLevelController? m_defeatLevelController;
    /// <summary>False once a warning has taken over, which needs the lives too.</summary>
    bool m_needHideEnergyPanel = true;
    readonly CompositeDisposable m_listeners = [];

    [Inject] protected EnergyController EnergyController { get; private set; } = null!;
    [Inject] protected IGameBoosterCore GameBoosterCore { get; private set; } = null!;
    [Inject] protected ReviveProcessorsContainer ReviveProcessorsContainer { get; private set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] EndGameProcessorsContainer EndGameProcessorsContainer { get; set; } = null!;
    [Inject] protected ILoseProgressPopupProcessor LoseProgressPopupProcessor { get; private set; } = null!;
    [Inject] DefeatLevelFactory DefeatLevelFactory { get; set; } = null!;
    [Inject] LostLevels LostLevels { get; set; } = null!;

    protected BaseLevelData LevelData => EndgameController.LevelData ?? throw new InvalidOperationException("No level was lost.");

    BaseEndgameController EndgameController => (Data ?? throw new InvalidOperationException("The popup was opened without a level.")).EndgameController;
    IDefeatLevelController DefeatLevelController => m_defeatLevelController ??= DefeatLevelFactory.CreateDefeatLevelController();

    public override void ShowPanel(bool showInstant)
    {
        ArrivalGuard.PutOver(Node);
        m_defeatLevelController = null;
        m_reviveWidget.Initialize();
        EnergyController.SetEnergySpent(true);
        // The mistakes that are reported stand in what is saved of the level.
        ReportDefeat();
        m_failStatsWidget.Show(EndgameController.LevelId);
        ShowButtons();
        UpdateHeaderText();
        UpdateHeaderMask();
        ShowEnergyBar();
        ShowPrice();
        RebuildLayout();
        // A gift may make lives endless while the player is still deciding.
        m_listeners.Add(SignalBus.Listen<GlobalBoosterStatusChangedSignal>(_ => UpdatePrice()));
        // With the last life gone, a new start is refused, and the player comes back here.
        EnergyController.OnEnergyCountChanged += UpdatePrice;
        if (LevelData.GetCurrentLevelVariant()?.IsComplexLevel() == true) UIManager.ShowPanel<ComplexLevelDefeatPanel>(new ComplexLevelDefeatPanelData(LevelData));
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        UIManager.HidePanel<ComplexLevelDefeatPanel>();
        RemoveListeners();
        m_listeners.Clear();
        EnergyController.OnEnergyCountChanged -= UpdatePrice;
        foreach (var button in (ReadOnlySpan<UIButtonWidget>)[m_rewardButton, m_noThanksButton, m_menuButton, m_freeReviveButton]) button.HideWidget();
        HideEnergyBar();
        m_failStatsWidget.Hide();
        base.HidePanel(hideInstant);
    }

    /// <summary>Tells what beginning anew and leaving cost, which is nothing while lives are endless.</summary>
    protected abstract void ShowPrice();

    protected virtual void RebuildLayout() => m_manualLayoutGroup?.Recalculate();

    protected virtual void ShowEnergyBar()
    {
        if (!UIManager.IsShow<EnergyPanel>()) UIManager.ShowPanel<EnergyPanel>(new EnergyPanelData { ShowPlusButton = true });
    }

    protected virtual void HideEnergyBar()
    {
        if (m_needHideEnergyPanel) UIManager.HidePanel<EnergyPanel>();
    }

    /// <summary>In a lost level that is opened again, what the revive is about is still on its way to its place.</summary>
    protected override void OnUpdate() => UpdateHeaderMask();

    protected virtual void UpdateHeaderText()
    {
        if (ReviveProcessorsContainer.GetRegisteredProcessors().OrderBy(p => p.Order).LastOrDefault() is { } processor) m_headerText.SetText(processor.GetReviveHeader());
    }

    protected virtual void UpdateHeaderMask()
    {
        if (m_maskRoot is null) return;
        var area = GetReviveMaskData();
        m_maskRoot.SizeDelta = area?.Size ?? default;
        if (area is { } place) m_maskRoot.Node.Position = new(place.Center, 0);
    }

    protected virtual Rect? GetReviveMaskData() => m_reviveWidget.GetReviveMaskData();

    protected virtual void OnFreeReviveButton()
    {
        EnergyController.SetEnergySpent(false);
        AnalyticsProvider.CacheLevelFailedEvent(false);
        AnalyticsProvider.CacheLevelStageFailedEvent(false);
        OnRevived(true);
        GameBoosterCore.UseBoosters();
    }

    protected virtual void OnClickedMenuButton()
    {
        if (!TryWarn(isRestart: false)) ExitToMenu();
    }

    protected virtual void OnClickedRestartButton()
    {
        if (!TryWarn(isRestart: true)) DefeatLevelController.RestartLevel(LevelData, EInterstitialShowPlacement.FailRestartLevel, OnLevelRestarted, ExitToMenu);
    }

    protected virtual void OnClickedRewardButton() => DefeatLevelController.ReviveLevel(GetAnalyticsPlacement(), OnRevived);

    protected virtual void OnLevelRestarted(bool isRestarted)
    {
        if (!isRestarted) return;
        EndgameController.LooseLevel();
        OnClosePanel();
    }

    protected virtual void OnRevived(bool isRevived)
    {
        if (!isRevived) return;
        m_reviveWidget.ProcessRevive();
        EndgameController.ReviveGame();
        OnClosePanel();
    }

    protected virtual void OnClosePanel()
    {
        RemoveListeners();
        InvokeHidePanel();
    }

    void UpdatePrice()
    {
        ShowPrice();
        RebuildLayout();
    }

    void ReportDefeat()
    {
        AnalyticsProvider.CacheLevelStageFailedEvent(true);
        AnalyticsProvider.CacheLevelFailedEvent(true);
        AnalyticsProvider.SendFailScreenUiEvent("show");
        AnalyticsProvider.SendGameResultScreenEvent("fail_screen");
        AnalyticsProvider.SendOfferShowPopupEvent("fail_level", "rewarded", "level", 0, "", true);
        AnalyticsProvider.SendRewardedRequestEvent(GetAnalyticsPlacement());
    }

    string GetAnalyticsPlacement() => EndGameProcessorsContainer.GetFinishedProcessorByPriority()?.AnalyticsReviveRewardedPlacement ?? m_rewardedRevivePlacement;

    void ShowButtons()
    {
        m_noThanksButton.AddListener(OnClickedRestartButton);
        m_noThanksButton.SetText(LostLevels.GetRestartText(LevelData));
        m_noThanksButton.ShowWidget();
        m_menuButton.AddListener(OnClickedMenuButton);
        m_menuButton.ShowWidget();
        var isFree = GameBoosterCore.IsGameBoosterActive(EGameBoosterType.FreeRevive);
        m_freeReviveButton.Node.ActiveSelf = isFree;
        m_rewardButton.Node.ActiveSelf = !isFree;
        if (isFree) m_freeReviveButton.AddListener(OnFreeReviveButton);
        else m_rewardButton.AddListener(OnClickedRewardButton);
        var revive = isFree ? m_freeReviveButton : m_rewardButton;
        revive.ShowWidget();
        m_defaultButton = revive.m_targetButton;
    }

    void RemoveListeners()
    {
        m_noThanksButton.RemoveListener(OnClickedRestartButton);
        m_menuButton.RemoveListener(OnClickedMenuButton);
        m_freeReviveButton.RemoveListener(OnFreeReviveButton);
        m_rewardButton.RemoveListener(OnClickedRewardButton);
    }

    /// <summary>True when a warning goes on from here.</summary>
    bool TryWarn(bool isRestart)
    {
        if (!LoseProgressPopupProcessor.TryShowLoseProgressPopup(EndgameController, isRestart)) return false;
        m_needHideEnergyPanel = false;
        OnClosePanel();
        return true;
    }

    void ExitToMenu()
    {
        DefeatLevelController.LeaveToMenu(LevelData, EInterstitialShowPlacement.FailExitLevel);
        EndgameController.ReturnToMenu();
        OnClosePanel();
    }
}
