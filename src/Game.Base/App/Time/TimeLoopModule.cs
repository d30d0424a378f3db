/*
 * Calls the receivers of the one-second and one-minute rounds from Tick, which counts two
 * cooldowns down by the frame's time. The seconds list is passed in and AddSecondsLoop adds to
 * that same list, while the minutes list starts empty. Each seconds round also sets the alarm for
 * the next one.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

sealed class TimeLoopModule(GameTime time, List<IEverySecondTickable> seconds) : ITimeModule, ITickable
{
    /// <summary>A little longer, since the countdown is rounded.</summary>
    static readonly TimeSpan s_second = TimeSpan.FromSeconds(1.001);

    /// <summary>Wakes a game that sleeps because nothing moves.</summary>
    readonly ITimer m_alarm = time.GameClock.CreateTimer(static _ => { }, null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    readonly List<IEveryMinuteTickable> m_minutes = [];
    /// <summary>
    /// Both cooldowns start at 0, so the first Tick runs both rounds.
    /// </summary>
    float m_secondsCooldown;
    float m_minutesCooldown;

    public void AddSecondsLoop(IEverySecondTickable receiver) => Add(seconds, receiver);
    public void AddMinutesLoop(IEveryMinuteTickable receiver) => Add(m_minutes, receiver);
    public void RemoveSecondsLoop(IEverySecondTickable receiver) => seconds.Remove(receiver);
    public void RemoveMinutesLoop(IEveryMinuteTickable receiver) => m_minutes.Remove(receiver);

    public void Tick()
    {
        if ((m_secondsCooldown -= time.Delta) <= 0)
        {
            Call(seconds, static receiver => receiver.EverySecondTick());
            // Set anew rather than added to, so overshoot is dropped: with frames of 0.3 seconds a
            // round comes every 1.2 seconds.
            m_secondsCooldown = 1;
            m_alarm.Change(s_second, Timeout.InfiniteTimeSpan);
        }
        if ((m_minutesCooldown -= time.Delta) <= 0)
        {
            Call(m_minutes, static receiver => receiver.EveryMinuteTick());
            m_minutesCooldown = 60;
        }
    }

    static void Add<T>(List<T> receivers, T receiver)
    {
        if (!receivers.Contains(receiver)) receivers.Add(receiver);
    }

    /// <summary>Those who join during the round are called in it; one that fails keeps nobody else from being called.</summary>
    static void Call<T>(List<T> receivers, Action<T> call)
    {
        // Goes by index and reads Count each time, because a receiver may add others during the
        // round; a foreach would throw then.
        for (var i = 0; i < receivers.Count; i++)
        {
            try
            {
                call(receivers[i]);
            }
            catch (Exception e)
            {
                Engine.Log.Exception(e, receivers[i]);
            }
        }
    }
}
