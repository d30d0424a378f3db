namespace Halvane;

public delegate void StateChangedHandler(IStateChangeSource source, in StateChange change);

/// <summary>An object that tells its listeners which of its members changed.</summary>
public interface IStateChangeSource
{
    event StateChangedHandler? Changed;
}
