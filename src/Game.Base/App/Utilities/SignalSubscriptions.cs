using R3;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

public static class SignalSubscriptions
{
    /// <summary>For those who listen to many signals: all of it ends when <paramref name="subscriptions"/> does.</summary>
    public static void Listen<T>(this SignalBus signals, CompositeDisposable subscriptions, Action<T> listener)
    {
        signals.Subscribe(listener);
        subscriptions.Add(Disposable.Create(() => signals.Unsubscribe(listener)));
    }
}
