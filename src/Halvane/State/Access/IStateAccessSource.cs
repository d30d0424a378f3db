namespace Halvane;

public interface IStateAccessSource
{
    /// <summary>The accessors of the object's class and its bases, base first. Shared by all its objects.</summary>
    StateAccessor[] StateAccessors { get; }

    /// <summary>Those whose fields carry the attribute that the assembly names in <see cref="GenerateStateAccessorsAttribute"/>.</summary>
    StateAccessor[] MarkedStateAccessors { get; }
}
