namespace Halvane;

/// <summary>
/// Everybody who listens to one source, behind a single subscription to its event. A subclass subscribes in <see cref="Attach"/> and passes
/// on what it hears with <see cref="Dispatch(Action{TMember})"/>. For the main thread.
/// </summary>
public abstract class SourceAudience<TSource, TMember> where TSource : class where TMember : class
{
    protected SourceAudience(TSource source)
    {
        ArgumentNullException.ThrowIfNull(source);
        Source = source;
    }

    public TSource Source { get; }

    internal Roster<TMember> Members { get; } = new();

    protected abstract void Attach();
    protected abstract void Detach();

    protected void Dispatch(Action<TMember> action) => Members.Dispatch(action);
    protected void Dispatch<TArgument>(RosterAction<TMember, TArgument> action, in TArgument argument) => Members.Dispatch(action, argument);

    internal void Open() => Attach();
    internal void Close() => Detach();
}
