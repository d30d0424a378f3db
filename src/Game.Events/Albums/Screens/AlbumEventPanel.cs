using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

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
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;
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
            await UIManager.ShowUntilGone<AlbumEventInfoPanel>();
            DataModel.MarkInfoPopupAsShown();
        }
        if (Behaviours.GetBehaviour(RewardType.AlbumPack) is AlbumPackRewardApplyBehaviour packs) await packs.OpenLeft();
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
