namespace Halvane;

/// <summary>A collection whose contents can be replaced without an announcement.</summary>
public interface IStateCollectionMutationSink<T>
{
    void ReplaceStateContents(T[]? source, int count);
}
