namespace Halvane;

/// <summary>
/// Which object it was and what its members held at one moment. State objects in its lists are kept with their own state, but in a
/// <see cref="TypedList{T}"/> and in members that hold one object only as references: those need snapshots of their own. The default value stands for
/// no object.
/// </summary>
public readonly struct StateObjectSnapshot
{
    /// <summary>What the snapshot that is being taken has kept so far. Lists may lead to an object again, also in a circle.</summary>
    [ThreadStatic] static HashSet<object>? kept;

    readonly object?[]? members;
    readonly IReadOnlyList<object>? parts;

    public StateObjectSnapshot(IStateObject? value)
    {
        Value = value;
        if (value is null) return;
        var outer = kept;
        kept ??= new(ReferenceEqualityComparer.Instance);
        kept.Add(value);
        try
        {
            members = Array.ConvertAll(value.StateTable.Members, member => member.CaptureState(value));
        }
        finally
        {
            kept = outer;
        }
        parts = StateOwnership.PartsOf(value);
    }

    /// <summary>An item of a list, or no object if it is kept elsewhere in the same snapshot.</summary>
    internal static StateObjectSnapshot OfItem(IStateObject? item) => item is null || kept?.Contains(item) == true ? default : new(item);

    public IStateObject? Value { get; }

    /// <summary>Whether it is the same object and its members are as they were.</summary>
    public bool StateEquals(in StateObjectSnapshot other)
    {
        if (!ReferenceEquals(Value, other.Value)) return false;
        for (var i = 0; i < members?.Length; i++)
            if (!Value!.StateTable.Members[i].SameState(members[i], other.members![i])) return false;
        return true;
    }

    /// <summary>Puts the members back without an announcement and returns the object.</summary>
    public IStateObject? Restore()
    {
        if (Value is null) return null;
        var previous = StateOwnership.PartsOf(Value);
        var access = Value.StateTable.Members;
        for (var i = 0; i < access.Length; i++) access[i].RestoreState(Value, members![i]);
        StateOwnership.Regain(Value, parts!, previous);
        Value.StateTable.Follow(Value);
        (Value as IRestoredState)?.OnRestored();
        return Value;
    }
}
