using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>Leads from the foot of the menu to the album. It is there for as long as the calendar has one, and says what opens it until then.</summary>
public sealed class AlbumMenuButtonWidget : FooterButtonWidgetWithLockedBubble
{
    IDisposable? m_subscription;

    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstEvents { get; set; } = null!;
    [Inject] IAlbumEventLifeTimeProvider Lifetime { get; set; } = null!;
    [Inject] AlbumEventPanelUxFlowController PanelFlow { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    bool IsRunning => Lifetime.IsEventActiveReactiveProperty.CurrentValue;

    public static AlbumMenuButtonWidget Create()
    {
        MenuFooterTemplate.Tab<AlbumMenuButtonWidget>("album", "album.title", out var tab);
        return tab;
    }

    protected override bool CanShow() => Remote.IsModuleEnabled && (IsRunning || Remote.HasEventOnDate()) && base.CanShow();

    protected override bool IsLocked() => !Remote.IsEventUnlocked || !IsRunning;

    protected override string GetLockedBubbleText() => !Remote.IsEventUnlocked
        ? LockedTexts.AfterLevels(Remote.GetLevelsCountToUnlock())
        : Terms.Translate(FirstEvents.IsActiveAndEnabled() ? "album.after_first_events" : "album.loading");

    /// <summary>The album would take the menu from under the popups. One whose season is over only says goodbye.</summary>
    protected override void Open()
    {
        if (Popups.IsPopupShowing) return;
        if (Events.GetEventByName(AlbumModuleConstants.EventName) is { } run && run.IsEventExpired()) Panels.ShowEventFinishPanelForStack(run.EventName, run.EventId);
        else PanelFlow.ShowEventPanel();
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        m_subscription = Lifetime.IsEventActiveReactiveProperty.Skip(1).Subscribe(_ =>
        {
            if (m_root.Parent?.ActiveInHierarchy == true) ShowWidget();
        });
    }

    protected override void OnDestroyed()
    {
        m_subscription?.Dispose();
        base.OnDestroyed();
    }
}
