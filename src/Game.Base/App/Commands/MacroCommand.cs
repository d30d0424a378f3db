namespace Zarnock.Game.App;

/// <summary>A command made of commands.</summary>
public abstract class MacroCommand : AbstractCommand
{
    public abstract void Add(AbstractCommand command);
}

public enum MacroCommandType
{
    Sequence = 0,
    Parallel = 1,
}
