using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Screens;

/// <summary>The result of a level of the campaign. On its board may have lain currency of an event, which is won here.</summary>
public class EndlessWinPanel : BaseWinPanel
{
    const string WinScreenEventName = "win_screen_ui";

    [Wired] internal EventsPaletteBindersContainer m_chestBindersContainer = null!;
    internal string m_eventCurrencyRewardedPlacement = "extra_currency_result_screen";
    internal string m_eventCurrencyAndPickaxeRewardedPlacement = "extra_currency_and_pickaxe_result_screen";

    /// <summary>Into the next level, past a menu that has nothing new to show.</summary>
    bool m_goesOn = true;

    public override ELevelMode LevelMode => ELevelMode.Endless;

    [Inject] EventCurrencyController EventCurrencyController { get; set; } = null!;
    [Inject] EventsModuleDataProvider EventsModuleDataProvider { get; set; } = null!;
    [Inject] EventCategories EventCategories { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;
    [Inject] LevelModes LevelModes { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;
    [Inject(Optional = true)] IWinGain? Gain { get; set; }

    /// <summary>What the level has earned for the event; 0 when none runs.</summary>
    int Collected => EventCurrencyController.LastWon.Count;

    /// <summary>Other modes have their currency counted here, too, but nothing else.</summary>
    bool IsCampaign => LevelMode is ELevelMode.Endless or ELevelMode.SolitaireEndless;

    public override void EmulationNextClick() => OnNextButtonClick();

    /// <summary>As "Next" does, but no further.</summary>
    internal void GoToMenu()
    {
        m_goesOn = false;
        OnNextButtonClick();
    }

    protected override void Prepare()
    {
        if (IsCampaign) Analytics.CustomEvent("open_phrase_win_screen", LevelStatisticsParameters, trackDefaultParams: false);
        DressForEvent();
        base.Prepare();
    }

    protected override void PrepareButtonsState()
    {
        base.PrepareButtonsState();
        SendApplyRewardAnalytics("show", null);
    }

    protected override string GetExtraRewardPlacementName() =>
        Collected == 0 ? m_extraCurrencyRewardedPlacement
        : Gain?.GetReward() is not null ? m_eventCurrencyAndPickaxeRewardedPlacement
        : m_eventCurrencyRewardedPlacement;

    protected override void OnNextButtonClick()
    {
        if (IsCollected) return;
        base.OnNextButtonClick();
        SendApplyRewardAnalytics("continue", Collected);
        Analytics.CustomEvent("tap_to_next_win_screen", LevelStatisticsParameters, trackDefaultParams: false);
    }

    protected override void OnGetExtraRewardSuccess()
    {
        base.OnGetExtraRewardSuccess();
        if (Collected > 0) SendApplyRewardAnalytics("multiply", Collected * (EventsModuleDataProvider.ExtraEventCurrencyMultiplier - 1));
    }

    protected override void ShowMenuScreen()
    {
        if (IsCampaign) Analytics.CustomEvent("open_main_screen", new(LevelStatisticsParameters) { ["source"] = "win_screen" }, trackDefaultParams: false);
        PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>(new MenuPanelData(m_goesOn && IsCampaign));
    }

    protected override void HideGamePanel()
    {
        foreach (var mode in LevelModes.Campaign)
            if (mode.GamePanel is { } panel) UIManager.HidePanel(UIManager.GetGuidByPanelType(panel));
    }

    void DressForEvent()
    {
        var eventName = EventCurrencyController.LastWon.EventName;
        if (eventName.Length == 0) return;
        var category = EventsModuleDataProvider.GetEventCategory(eventName);
        if (EventCategories[category].StyleId is { } styleId)
        {
            m_chestBindersContainer.SetEventName(eventName);
            m_chestBindersContainer.InitializeById(styleId(Container));
        }
        else if (category == EEventCategory.Chest) m_chestBindersContainer.InitializeFor(eventName);
    }

    void SendApplyRewardAnalytics(string action, int? qty)
    {
        var parameters = new Parameters { ["action"] = action, ["type"] = "default", ["core_type"] = "normal", ["is_increased_multiplier"] = false };
        if (EventsModuleDataProvider.GetFirstCurrencyEvent() is { } currencyEvent) parameters["event_id"] = currencyEvent.EventId;
        if (qty is not null) parameters["qty"] = qty;
        if (IsCampaign) Analytics.CustomEvent(WinScreenEventName, parameters);
    }
}
