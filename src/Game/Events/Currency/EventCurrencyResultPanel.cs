using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <param name="eventName">To which event the currency belongs.</param>
public sealed class EventCurrencyResultPanelData(string eventName, Action? eventPreparedAction = null) : UIPanelData
{
    public string EventName => eventName;
    public Action? EventPreparedAction => eventPreparedAction;
}

/// <summary>Asks for the currency to fly to its event.</summary>
/// <param name="Tag">Where it starts.</param>
/// <param name="PreparedCount">So much of it the event had already when the panel was shown.</param>
/// <param name="CollectedCount">What flies now.</param>
/// <param name="Callback">Called when all is done.</param>
public sealed record EventCurrencyResultAwaiter(Node Tag, int PreparedCount, int CollectedCount, Action? Callback, Action? EventCounterShownAction = null);

/// <summary>Waits unseen over a result. When currency is to fly, the event's counter slides in to take it. Nobody waits for it in vain.</summary>
public sealed class EventCurrencyResultPanel : UiPanelAnimated<EventCurrencyResultPanelData>
{
    [Wired] internal Node m_containerRoot = null!;
    [Wired] internal TransformPool m_flyItemPool = null!;
    [Wired] internal EventsPaletteBindersContainer m_chestBindersContainer = null!;
    internal FlyItemLogic m_flyItemLogic = RewardTemplates.Flight();

    readonly CompositeDisposable m_subscriptions = [];
    BaseResultCurrencyTargetWidget? m_spawnedWidget;

    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] EventPanelShowProcessor Templates { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        SignalBus.Listen<EventCurrencyResultAwaiter>(m_subscriptions, PlayFlyAnimation);
        SpawnTarget();
    }

    /// <summary>After a level without tokens it has stayed.</summary>
    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        SpawnTarget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_subscriptions.Clear();
        base.HidePanel(hideInstant);
    }

    protected override void OnDestroyed() => m_flyItemLogic.Stop();

    void SpawnTarget()
    {
        m_spawnedWidget?.Node.Destroy();
        m_spawnedWidget = null;
        if (Events.GetFirstCurrencyEvent() is { } data
            && Templates.GetTemplate<BaseResultCurrencyTargetWidget>(data.EventName, EEventResourcesType.EventResultWidget) is { } template)
        {
            m_spawnedWidget = Container.Instantiate(template, m_containerRoot);
            m_spawnedWidget.Init(data);
            m_chestBindersContainer.InitializeFor(data.EventName);
        }
        Data?.EventPreparedAction?.Invoke();
    }

    void PlayFlyAnimation(EventCurrencyResultAwaiter request)
    {
        if (m_spawnedWidget is not { } target)
        {
            request.EventCounterShownAction?.Invoke();
            request.Callback?.Invoke();
            return;
        }
        target.SetCurrencyCount(target.CurrentCount - request.PreparedCount);
        var (final, start) = (target.CurrentCount + request.CollectedCount, request.Tag.Position);
        target.ShowAnimation().OnComplete(() =>
        {
            request.EventCounterShownAction?.Invoke();
            m_flyItemLogic.StartFlyItem(new(request.CollectedCount, target.Position, start, m_flyItemPool),
                FlyItemLogic.InWholes(target.AddCurrencyCount), End, token => token.GetComponent<Image>()!.Sprite = target.Icon);
        });

        void End()
        {
            target.SetCurrencyCount(final);
            target.HideAnimation().OnComplete(() => request.Callback?.Invoke());
        }
    }
}
