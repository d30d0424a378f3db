using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>
/// Events and weeks end and begin at midnight, by the calendar's clock or by the player's. A menu that stands open then asks for its popups as if the
/// player had just come back to it.
/// </summary>
sealed class Midnight(SignalBus signals, GameTime time) : IEverySecondTickable
{
    (DateTime, DateTime) m_days = (time.UtcNow.Date, time.LocalNow.Date);

    public void EverySecondTick()
    {
        var days = (time.UtcNow.Date, time.LocalNow.Date);
        if (days == m_days) return;
        m_days = days;
        signals.TryFire(new EventScheduleUpdatedSignal());
    }
}
