using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Counts down to a winner's next race, and starts it. Each video shortens the wait.</summary>
public sealed class UnlockRegattaPanel : StackablePanel
{
    const string Placement = "regatta_cooldown_boost_popup";

    [Wired] internal Glyphora m_timerText = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!, m_rwButton = null!;

    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        // It follows the prize by itself.
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
        Controller.IsAutoRestartActive = false;
        Analytics.SendOfferShowPopupEvent(Placement, "rewarded", "main", 0, "");
        Analytics.SendRewardedRequestEvent(Placement);
        m_rwButton.SetText(Terms.Translate("regatta.sooner", Provider.GetRemoteData().RwRestartDelayDecrease));
        m_timerText.SetTimerText(Provider.GetDurationToRestart());
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel(EStackablePanelCloseAction.Close));
        Subscribe(m_rwButton.EventButtonClick, _ => Ads.RewardedAdsModule.Watch(Placement, ApplyReward).Forget());
    }

    public override void Tick()
    {
        m_timerText.SetTimerText(Provider.GetDurationToRestart());
        if (State != PanelState.Show || Provider.GetDurationToRestart() > TimeSpan.Zero || Tweens.IsPlaying(this)) return;

        Controller.TryRestartRegatta(force: true);
        OnClosePanel(EStackablePanelCloseAction.Close);
    }

    protected override void OnDestroyed()
    {
        Controller?.IsAutoRestartActive = true;
        Tweens.Kill(this);
    }

    void ApplyReward()
    {
        if (!Provider.CanRestartRegatta()) return;

        Controller.ShortenRestartDelay();
        if (!IsDestroyed) m_timerText.Node.PunchScale(new(0.2f), 0.6f, vibrato: 1).SetId(this);
    }
}
