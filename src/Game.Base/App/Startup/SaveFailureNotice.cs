using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Save;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.App;

/// <summary>Nobody should play for an evening and learn only the next day that the disk was full.</summary>
sealed class SaveFailureNotice(SignalBus signals, UIManager uiManager, GameHost host) : IInitializable
{
    /// <summary>Seconds until the player is reminded.</summary>
    const double Pause = 300;
    /// <summary>Seconds. It matters more than other notices, and comes at a moment that nobody expects.</summary>
    const float LifeTime = 5;

    double m_next;

    public void Initialize() => signals.Subscribe<SaveFailedSignal>(() => Show().Forget());

    async Task Show()
    {
        if (host.IsQuitting || host.Time.RealNow < m_next) return;
        m_next = host.Time.RealNow + Pause;
        await GameStart.WhenOver();
        uiManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("saving.failed"), LifeTime = LifeTime });
    }
}
