namespace Halvane;

/// <summary>A value type that holds storage of its own and can copy and compare itself together with it.</summary>
public interface IStateSnapshot<T>
{
    /// <summary>A copy that shares no changeable storage with this value.</summary>
    T CaptureStateSnapshot();

    bool StateEquals(in T snapshot);
}
