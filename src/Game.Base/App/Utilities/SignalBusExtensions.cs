using R3;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

public static class SignalBusExtensions
{
    /// <summary>The signals of a kind, for as long as somebody is subscribed.</summary>
    public static Observable<T> Observe<T>(this SignalBus signalBus) => Observable.Create<T>(observer => signalBus.Listen<T>(observer.OnNext));
}
