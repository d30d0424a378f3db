using R3;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Composition;

/// <summary>What happens when a signal is fired and nobody listens.</summary>
public enum SignalRule
{
    Warn,
    Optional,
    Required,
}

/// <summary>
/// Carries signals from those who fire them to those who listen, at once and in the order of subscription. Only declared signals travel; a
/// listener hears those of exactly its type. One that throws is logged and the others still hear the signal.
/// </summary>
/// <param name="parent">Whose signals it carries too: each container has a bus of its own, with which the subscriptions of its objects end.</param>
public sealed class SignalBus(SignalBus? parent = null)
{
    readonly Dictionary<Type, Signal> m_signals = parent?.m_signals ?? [];
    readonly CompositeDisposable m_lasting = [];

    /// <summary>Makes a signal known. Declaring it again changes nothing.</summary>
    public void Declare<T>(SignalRule rule = SignalRule.Warn) => m_signals.TryAdd(typeof(T), new Signal<T>(rule));

    public bool IsDeclared<T>() => m_signals.ContainsKey(typeof(T));

    /// <summary>For as long as the container lasts: the game, or a screen with services of its own.</summary>
    public void Subscribe<T>(Action<T> listener) => Listen(m_lasting, listener);
    public void Subscribe<T>(Action listener) => Listen<T>(m_lasting, listener);

    /// <summary>Until <paramref name="subscriptions"/> are cleared or disposed.</summary>
    public void Listen<T>(CompositeDisposable subscriptions, Action<T> listener) => subscriptions.Add(Listen(listener));
    public void Listen<T>(CompositeDisposable subscriptions, Action listener) => subscriptions.Add(Listen<T>(listener));

    /// <summary>Until what comes back is disposed.</summary>
    public IDisposable Listen<T>(Action<T> listener) => Begin(Get(typeof(T)), listener);
    public IDisposable Listen<T>(Action listener) => Begin(Get(typeof(T)), listener);

    public void Fire<T>() where T : notnull, new() => Fire(new T());
    public void Fire<T>(T signal) where T : notnull => Get(signal.GetType()).Fire(signal);

    /// <summary>Fires a signal if it is declared.</summary>
    public void TryFire<T>() where T : notnull, new() => TryFire(new T());
    public void TryFire<T>(T signal) where T : notnull => Find(signal.GetType())?.Fire(signal);

    internal void End() => m_lasting.Clear();

    static IDisposable Begin(Signal signal, Delegate listener)
    {
        signal.Add(listener);
        return Disposable.Create(() => signal.Remove(listener));
    }

    Signal? Find(Type type) => m_signals.GetValueOrDefault(type);

    Signal Get(Type type) => Find(type) ?? throw new InvalidOperationException($"The signal {Names.Of(type)} is not declared.");

    abstract class Signal : Subscribers<Delegate>
    {
        public abstract void Fire(object signal);
    }

    sealed class Signal<T>(SignalRule rule) : Signal
    {
        public override void Fire(object signal)
        {
            if (Count == 0 && rule != SignalRule.Optional)
            {
                var message = $"Nobody listens to {Names.Of(typeof(T))}.";
                if (rule == SignalRule.Required) throw new InvalidOperationException(message);
                Log.Warning(message);
            }
            Run(Call, (T)signal);
        }

        static void Call(Delegate listener, T signal)
        {
            if (listener is Action<T> full) full(signal);
            else ((Action)listener)();
        }
    }
}
