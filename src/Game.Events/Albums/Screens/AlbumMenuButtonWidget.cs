using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>The album in the menu. While its pictures are on their way, it says so.</summary>
public sealed class AlbumMenuButtonWidget : BaseEventEnterButtonWidget
{
    [Inject] IAlbumEventLifeTimeProvider Lifetime { get; set; } = null!;
    [Inject] AlbumEventPanelUxFlowController PanelFlow { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    protected override void OnOpenEventPanel()
    {
        // The album would take the menu from under the popups.
        if (Popups.IsPopupShowing) return;
        if (Lifetime.IsEventActiveReactiveProperty.CurrentValue) PanelFlow.ShowEventPanel();
        else UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("album.loading") });
    }
}

/// <summary>Cards may come at any time, also while the menu is shown.</summary>
public sealed class AlbumEnterProgressWidget : BaseEventEnterProgressWidget
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] AlbumDataModel DataModel { get; set; } = null!;
    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => UpdateCounter();

    protected override void OnEnabled() => Signals.Listen<HidePanelSignal>(m_subscriptions, signal =>
    {
        if (signal.Panel is AlbumPackApplyRewardPanel) UpdateCounter();
    });

    protected override void OnDisabled() => m_subscriptions.Clear();

    void UpdateCounter() => UpdateProgressView(DataModel.GetCollectedCardsCount(), Remote.GetCurrentAlbumSettings()?.GetAllCardsCount() ?? 0);
}

sealed class AlbumMenuButtonTemplate : Template<AlbumMenuButtonWidget>
{
    protected override Node Build(AlbumMenuButtonWidget widget) =>
        EventEnterButtonTemplates.Tile(widget, new AlbumEnterProgressWidget(), EventEnterButtonTemplates.Sign("album"));
}
