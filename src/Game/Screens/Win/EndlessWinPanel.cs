using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Screens;

/// <summary>The result of a level of the campaign. On its board may have lain currency of an event, which is won here.</summary>
public class EndlessWinPanel : BaseWinPanel
{
    const string WinScreenEventName = "win_screen_ui";

    [Wired] internal Node m_currencyRewardBlock = null!, m_currencyExtraRewardBlock = null!;
    [Wired] internal Glyphora m_currencyRewardText = null!, m_currencyExtraRewardText = null!;
    /// <summary>Where the currency starts its flight, after each of the two buttons.</summary>
    [Wired] internal Node m_nextButtonCurrencyTransform = null!, m_rewardedButtonCurrencyTransform = null!;
    [Wired] internal EventsPaletteBindersContainer m_chestBindersContainer = null!;
    internal Image[] m_currencyIconImages = [];
    internal string m_eventCurrencyRewardedPlacement = "extra_currency_result_screen";
    internal string m_eventCurrencyAndPickaxeRewardedPlacement = "extra_currency_and_pickaxe_result_screen";

    /// <summary>What the level has earned for the event; 0 when none runs.</summary>
    int m_collectedCurrency;
    string m_eventsName = "";
    /// <summary>Enter leads on to the next level. A click leads to the menu, where the hand is on its buttons.</summary>
    bool m_goesOn;

    public override ELevelMode LevelMode => ELevelMode.Endless;

    [Inject] EventCurrencyController EventCurrencyController { get; set; } = null!;
    [Inject] EventVisualController VisualController { get; set; } = null!;
    [Inject] EventCategories EventCategories { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;
    [Inject] LevelModes LevelModes { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    /// <summary>Other modes have their currency counted here, too, but nothing else.</summary>
    bool IsCampaign => LevelMode is ELevelMode.Endless or ELevelMode.SolitaireEndless;

    public override void HidePanel(bool hideInstant)
    {
        m_collectedCurrency = 0;
        base.HidePanel(hideInstant);
    }

    public override void EmulationNextClick() => OnNextButtonClick();

    protected override void Prepare()
    {
        if (IsCampaign) Analytics.CustomEvent("open_phrase_win_screen", LevelStatisticsParameters, trackDefaultParams: false);
        PrepareEventCurrency();
        base.Prepare();
    }

    protected override void PrepareButtonsState()
    {
        base.PrepareButtonsState();
        SendApplyRewardAnalytics("show", null);
    }

    protected override bool IsRewardButtonsBlockAvailable() => m_collectedCurrency >= 1 || base.IsRewardButtonsBlockAvailable();

    protected override void ShowRewardButtonsBlock()
    {
        m_currencyRewardBlock.ActiveSelf = m_currencyExtraRewardBlock.ActiveSelf = m_collectedCurrency > 0;
        m_currencyRewardText.SetText($"{m_collectedCurrency}");
        m_currencyExtraRewardText.SetText($"{m_collectedCurrency * EventsModuleDataProvider.ExtraEventCurrencyMultiplier}");
        base.ShowRewardButtonsBlock();
    }

    protected override void ShowGain(WinGainWidget widget, int value) => Show(widget, value, m_currencyRewardBlock);

    protected override void ShowExtraGain(WinGainWidget widget, int value) => Show(widget, value, m_currencyExtraRewardBlock);

    protected override string GetExtraRewardPlacementName() =>
        m_collectedCurrency == 0 ? m_extraCurrencyRewardedPlacement
        : Gain?.GetReward() is not null ? m_eventCurrencyAndPickaxeRewardedPlacement
        : m_eventCurrencyRewardedPlacement;

    protected override void OnNextButtonClick()
    {
        if (IsCollected) return;
        m_goesOn = InputState.Current.SubmitWentDown;
        base.OnNextButtonClick();
        SendApplyRewardAnalytics("continue", m_collectedCurrency);
        Analytics.CustomEvent("tap_to_next_win_screen", LevelStatisticsParameters, trackDefaultParams: false);
    }

    protected override List<Task> GetApplyRewardAnimationTasks(int multiplier, CancellationToken token)
    {
        var tasks = base.GetApplyRewardAnimationTasks(multiplier, token);
        if (m_collectedCurrency > 0) tasks.Add(PlayEventCurrencyAnimation(multiplier, token));
        return tasks;
    }

    protected override void ShowMenuScreen()
    {
        if (IsCampaign) Analytics.CustomEvent("open_main_screen", new(LevelStatisticsParameters) { ["source"] = "win_screen" }, trackDefaultParams: false);
        PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>(new MenuPanelData(m_goesOn));
    }

    protected override void HideGamePanel()
    {
        foreach (var mode in LevelModes.Campaign)
            if (mode.GamePanel is { } panel) UIManager.HidePanel(UIManager.GetGuidByPanelType(panel));
    }

    void PrepareEventCurrency()
    {
        (m_eventsName, m_collectedCurrency) = EventCurrencyController.LastWon;
        if (m_eventsName.Length == 0) return;
        UIManager.ShowPanel<EventCurrencyResultPanel>(new EventCurrencyResultPanelData(m_eventsName));

        if (VisualController.GetVisualConfig(m_eventsName)?.CurrencyIcon is { } icon)
            foreach (var image in m_currencyIconImages) image.Sprite = icon;
        var category = EventsModuleDataProvider.GetEventCategory(m_eventsName);
        if (EventCategories[category].StyleId is { } styleId)
        {
            m_chestBindersContainer.SetEventName(m_eventsName);
            m_chestBindersContainer.InitializeById(styleId(Container));
        }
        else if (category == EEventCategory.Chest) m_chestBindersContainer.InitializeFor(m_eventsName);
    }

    Task PlayEventCurrencyAnimation(int multiplier, CancellationToken token)
    {
        var (levelId, extra) = (LevelData.GetLevelId(), m_collectedCurrency * (multiplier - 1));
        EventCurrencyController.ClaimCurrencyAtLevelByEventCategory(levelId, m_eventsName, extra);
        EventCurrencyController.AddCurrency(levelId, multiplier: 1);
        SignalBus.TryFire(new EventCurrencyCollectedSignal(extra));
        if (multiplier > 1) SendApplyRewardAnalytics("multiply", extra);
        if (!UIManager.IsShow<EventCurrencyResultPanel>()) return Task.CompletedTask;

        var arrived = new TaskCompletionSource();
        var start = multiplier < 2 ? m_nextButtonCurrencyTransform : m_rewardedButtonCurrencyTransform;
        SignalBus.TryFire(new EventCurrencyResultAwaiter(start, m_collectedCurrency, m_collectedCurrency + extra, () =>
        {
            UIManager.HidePanel<EventCurrencyResultPanel>();
            if (token.IsCancellationRequested) arrived.TrySetCanceled(token);
            else arrived.TrySetResult();
        }));
        return arrived.Task;
    }

    void SendApplyRewardAnalytics(string action, int? qty)
    {
        var parameters = new Parameters { ["action"] = action, ["type"] = "default", ["core_type"] = "normal", ["is_increased_multiplier"] = false };
        if (EventsModuleDataProvider.GetFirstCurrencyEvent() is { } currencyEvent) parameters["event_id"] = currencyEvent.EventId;
        if (qty is not null) parameters["qty"] = qty;
        if (IsCampaign) Analytics.CustomEvent(WinScreenEventName, parameters);
    }

    /// <summary>Beside other currency it is only added to it.</summary>
    static void Show(WinGainWidget widget, int value, Node currencyBlock)
    {
        if (currencyBlock.ActiveSelf) widget.SetAdditionalRewardCounter(value);
        else widget.SetRewardCounter(value);
        widget.Initialize();
    }
}
