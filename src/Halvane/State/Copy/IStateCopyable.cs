namespace Halvane;

/// <summary>A state object that copies itself, and takes over the state of another of its type without losing its identity.</summary>
public interface IStateCopyable
{
    object CreateStateCopy(StateCopyContext context);

    /// <summary>Sets every member that differs, so that each change is announced.</summary>
    void CopyStateFrom(object source, StateCopyContext context);
}
