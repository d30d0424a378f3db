using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Has a button ready for the time between two races: a race may begin and end while the menu is open.</summary>
public sealed class UnlockRegattaButtonController(RegattaProvider provider, Container container) : IEventEnterButtonSpawnController
{
    public IEnumerable<BaseEventEnterButtonWidget> Spawn(Node parent) =>
        provider.GetRemoteData().IsRegattaEnabled ? [container.Instantiate(Template.Of<UnlockRegattaTemplate>(), parent)] : [];
}

/// <summary>Belongs to no run. It is seen while a winner waits for the next, and tells how long.</summary>
public sealed class UnlockRegattaWidget : BaseEventEnterButtonWidget
{
    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    public override void ShowWidget()
    {
        base.ShowWidget();
        LifeTimeDisposables.Add(EventButtonClick.Subscribe(_ => Panels.ForceShow(Provider.GetUnlockRegattaPopupStackData())));
        LifeTimeDisposables.Add(Observable.Interval(TimeSpan.FromSeconds(1)).Prepend(Unit.Default).Subscribe(_ => UpdateState()));
    }

    void UpdateState()
    {
        Node.ActiveSelf = Provider.CanRestartRegatta() && Provider.GetDurationToRestart() > TimeSpan.Zero;
        if (!Node.ActiveSelf) return;
        m_titleText.SetText(Terms.Translate("regatta.short"));
        m_progressWidget?.m_progressText.SetText(Terms.Translate("regatta.again"));
        m_eventTimerWidget.Begin(Provider.GetRestartDateTime());
    }
}

sealed class UnlockRegattaTemplate : Template<UnlockRegattaWidget>
{
    protected override Node Build(UnlockRegattaWidget widget) =>
        EventEnterButtonTemplates.Tile(widget, new RegattaEnterProgressWidget(), EventEnterButtonTemplates.Sign("sailboat"));
}
