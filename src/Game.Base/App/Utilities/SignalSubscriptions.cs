using R3;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

public static class SignalSubscriptions
{
    /// <summary>A subscription that can be kept, and ended, with those to reactive values.</summary>
    public static IDisposable Listen<T>(this SignalBus signals, Action<T> listener)
    {
        signals.Subscribe(listener);
        return Disposable.Create(() => signals.Unsubscribe(listener));
    }

    /// <summary>For those who listen to many signals: all of it ends when <paramref name="subscriptions"/> does.</summary>
    public static void Listen<T>(this SignalBus signals, CompositeDisposable subscriptions, Action<T> listener) => subscriptions.Add(signals.Listen(listener));

    public static void Listen<T>(this SignalBus signals, CompositeDisposable subscriptions, Action listener)
    {
        signals.Subscribe<T>(listener);
        subscriptions.Add(Disposable.Create(() => signals.Unsubscribe<T>(listener)));
    }
}
