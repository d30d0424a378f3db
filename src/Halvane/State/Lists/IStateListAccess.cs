namespace Halvane;

/// <summary>Reads and edits one list member of any object of its class.</summary>
public interface IStateListAccess<T>
{
    int Count(object owner);

    T Get(object owner, int index);

    /// <summary>Runs one edit as a whole: checked, applied and announced, or taken back.</summary>
    void Mutate(object owner, in StateListMutation<T> mutation);
}
