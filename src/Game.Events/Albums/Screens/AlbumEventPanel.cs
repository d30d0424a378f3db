using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>Opens the album in place of the menu.</summary>
public sealed class AlbumEventPanelUxFlowController(UIManager uiManager, PoolablePanelsPresenter menus)
{
    public void ShowEventPanel()
    {
        menus.HidePanel<EndlessMenuPanel>();
        uiManager.HidePanel<MenuCountersPanel>();
        uiManager.ShowPanel<AlbumEventPanel>().Completed += (command, isShown) =>
        {
            if (!isShown && command is ShowPanelCommand { IsCanceled: false }) ShowMenuPanel();
        };
    }

    public void ShowMenuPanel() => menus.ShowPanel<EndlessMenuPanel>();
}

/// <summary>The album: the covers of its categories, and behind each its cards.</summary>
public sealed class AlbumEventPanel : UIPanelAnimated
{
    [Wired] internal AlbumEventPanelCategoriesController m_categories = null!;
    [Wired] internal AlbumEventPanelCardsController m_cards = null!;
    [Wired] internal UIButtonWidget m_homeButtonWidget = null!, m_infoPopupButtonWidget = null!;

    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;
    [Inject] AlbumDataModel DataModel { get; set; } = null!;
    [Inject] IAlbumEventLifeTimeProvider Lifetime { get; set; } = null!;
    [Inject] AlbumEventPanelUxFlowController PanelFlow { get; set; } = null!;
    [Inject] AlbumEventRewardUxFlowController RewardFlow { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] EndlessModeProvider EndlessModeProvider { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Remote.GetCurrentAlbumSettings() is not { } album || Events.GetEventById(DataModel.ActiveEventId) is not { } run)
        {
            Close();
            return;
        }
        m_categories.Initialize(album);
        m_cards.Initialize(album);
        m_categories.m_eventTimerWidget.Initialize(run);
        m_categories.CategoryClicked += ShowCards;
        ShowCategories();

        Subscribe(m_homeButtonWidget.EventButtonClick, _ => Close());
        Subscribe(m_infoPopupButtonWidget.EventButtonClick, _ => UIManager.ShowPanel<AlbumEventInfoPanel>());
        Subscribe(m_categories.m_playButtonWidget.EventButtonClick, _ => OnPlayButtonClicked());
        Subscribe(m_cards.m_backButtonWidget.EventButtonClick, _ => ShowCategories());
        Subscribe(Lifetime.IsEventActiveReactiveProperty.Where(isActive => !isActive), _ => Close());
        Welcome().Forget();
    }

    public override void Tick()
    {
        if (!InputState.Current.WentDown(Key.Escape) || !m_homeButtonWidget.IsWithinReach()) return;
        if (m_cards.IsOpen) ShowCategories();
        else Close();
    }

    public override void HidePanel(bool hideInstant)
    {
        UIManager.HidePanel<AlbumSpecialLayerPanel>();
        base.HidePanel(hideInstant);
    }

    /// <summary>The rules the first time, then whatever is due.</summary>
    async Task Welcome()
    {
        if (!DataModel.IsInfoPopupShown)
        {
            DataModel.MarkInfoPopupAsShown();
            await UIManager.ShowUntilGone<AlbumEventInfoPanel>();
        }
        await RewardFlow.CollectRewardsAsync();
    }

    void ShowCategories()
    {
        m_cards.Hide();
        m_categories.Show();
        m_defaultButton = m_categories.m_playButtonWidget.m_targetButton;
    }

    void ShowCards(int categoryIndex, bool isForWildCard)
    {
        m_categories.Hide();
        if (isForWildCard) m_cards.ShowWithWildCardSelection(categoryIndex);
        else m_cards.Show(categoryIndex);
        m_defaultButton = m_cards.m_backButtonWidget.m_targetButton;
    }

    void OnPlayButtonClicked()
    {
        m_categories.m_playButtonWidget.Interactable = m_homeButtonWidget.Interactable = false;
        if (EndlessModeProvider.GetEndlessMode() is not ELevelMode.None and var mode)
            StartLevelManager.TryStartLevel(mode, EInterstitialShowPlacement.StartLevel, OnLevelStarted);
        else
            Close();
    }

    void OnLevelStarted(bool isStarted)
    {
        if (isStarted) InvokeHidePanel();
        else Close();
    }

    void Close()
    {
        InvokeHidePanel();
        PanelFlow.ShowMenuPanel();
    }
}

sealed class AlbumEventPanelTemplate : Template<AlbumEventPanel>
{
    static UiRect Way => UiRect.Box(780, 180, 0, 130, Anchor.Bottom);

    protected override Node Build(AlbumEventPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder);
        var (categories, cards) = (panel.m_categories, panel.m_cards) = (new(), new());
        return new("AlbumEventPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Side(categories, itemsTop: 750,
                EventKit.Timer(UiRect.Row(56, -310), out categories.m_eventTimerWidget),
                AlbumKit.Bars(UiRect.Box(960, 280, 0, -420, Anchor.Top), out categories.m_progressBarWidget, out categories.m_wildCardProgressWidget),
                Kit.Text("album.description", 38, color: Kit.SoftInk, rect: UiRect.Row(110, 490, 0, left: 100, right: 100)),
                Kit.MainButton(Way, out _, Kit.ButtonText("Play", size: 66)).With(out categories.m_playButtonWidget)),
            Side(cards, itemsTop: 630,
                Kit.Card(UiRect.Box(960, 170, 0, -380, Anchor.Top), (cards.m_progressBarWidget = new()).Build(UiRect.Fill(44, 30, 50, 30))),
                Kit.PlainButton(Way, out _, Kit.ButtonText("album.all_pages", Kit.Teal, 56)).With(out cards.m_backButtonWidget)),
            Kit.IconButton("question", UiRect.Box(96, 96, -156, -56, Anchor.TopRight), out _).With(out panel.m_infoPopupButtonWidget),
            Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out _).With(out panel.m_homeButtonWidget),
        };
    }

    static Node Side<TItem>(AlbumEvenPanelPageController<TItem> side, float itemsTop, params IEnumerable<Node> parts) where TItem : AlbumPageItem =>
        new("Side", active: false, rect: UiRect.Fill())
        {
            side,
            (side.m_groupAlpha = new CanvasGroup()),
            Kit.Text("", 76, out side.m_titleText, FontWeight.ExtraBold, rect: UiRect.Row(104, -200, left: 60, right: 60)).OneLine(),
            (side.m_itemsRoot = new("Items", rect: UiRect.Box(0, 0, 0, -itemsTop, Anchor.Top))),
            Flipper(side.m_pagesFlipperWidget = new()),
            parts,
        };

    static Node Flipper(PagesFlipperWidget flipper)
    {
        flipper.m_markersLayoutGroup = new() { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center, Spacing = 22 };
        return new("Flipper", rect: UiRect.Box(780, 112, 0, 364, Anchor.Bottom))
        {
            flipper,
            new Node("Dots", rect: UiRect.Box(520, 40)) { flipper.m_markersLayoutGroup },
            Kit.IconButton("chevron-left", UiRect.Box(112, 112, anchor: Anchor.Left), out _).With(out flipper.m_previousPageButton),
            Kit.IconButton("chevron-right", UiRect.Box(112, 112, anchor: Anchor.Right), out _).With(out flipper.m_nextPageButton),
        };
    }
}
