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
public sealed class SignalBus
{
    readonly Dictionary<Type, Signal> m_signals = [];

    /// <summary>Makes a signal known. Declaring it again changes nothing.</summary>
    public void Declare<T>(SignalRule rule = SignalRule.Warn) => m_signals.TryAdd(typeof(T), new Signal<T>(rule));

    public bool IsDeclared<T>() => m_signals.ContainsKey(typeof(T));

    public void Subscribe<T>(Action<T> listener) => Get(typeof(T)).Add(listener);
    public void Subscribe<T>(Action listener) => Get(typeof(T)).Add(listener);

    /// <summary>Ends a subscription. Having none is no error.</summary>
    public void Unsubscribe<T>(Action<T> listener) => Find(typeof(T))?.Remove(listener);
    public void Unsubscribe<T>(Action listener) => Find(typeof(T))?.Remove(listener);

    public void Fire<T>() where T : notnull, new() => Fire(new T());
    public void Fire<T>(T signal) where T : notnull => Get(signal.GetType()).Fire(signal);

    /// <summary>Fires a signal if it is declared.</summary>
    public void TryFire<T>() where T : notnull, new() => TryFire(new T());
    public void TryFire<T>(T signal) where T : notnull => Find(signal.GetType())?.Fire(signal);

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
