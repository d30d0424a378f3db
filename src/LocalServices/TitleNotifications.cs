using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>Reminds quietly: the title of the minimised window says it, where the task bar shows it. A game that is closed says nothing.</summary>
sealed class TitleNotifications(GameHost host) : INotificationCenter, ITickable
{
    readonly PriorityQueue<Notification, DateTime> m_waiting = new();
    string? m_ownTitle;
    int m_lastId;

    public bool IsAllowed => true;
    public Notification? OpenedBy { get; private set; }

    public async Task<bool> RequestPermission()
    {
        await Wait.NextFrame();
        return IsAllowed;
    }

    public int Send(Notification notification)
    {
        m_waiting.Enqueue(notification, notification.FireTime);
        return ++m_lastId;
    }

    public void CancelAll()
    {
        m_waiting.Clear();
        if (m_ownTitle is not null) host.Platform.Window.Title = m_ownTitle;
        (m_ownTitle, OpenedBy) = (null, null);
    }

    public void Tick()
    {
        while (m_waiting.TryPeek(out _, out var time) && time <= host.Time.LocalNow)
        {
            OpenedBy = m_waiting.Dequeue();
            m_ownTitle ??= host.Platform.Window.Title;
            host.Platform.Window.Title = $"{OpenedBy.Title} · {OpenedBy.Text} — {m_ownTitle}";
        }
    }
}
