namespace Halvane;

public static class StateAccessors
{
    public static StateAccessor[] None { get; } = [];

    /// <summary>The first accessor whose field has that name; property names don't count.</summary>
    public static StateAccessor? Find(StateAccessor[]? set, string? name) => set is null ? null : Array.Find(set, accessor => accessor.Name == name);
}
