namespace Halvane;

/// <summary>A collection that announces its edits.</summary>
public interface IStateCollectionMutationSource<T>
{
    event StateListChangedHandler<T>? Changed;
}
