namespace Halvane;

/// <summary>Names one entry of a <see cref="SlotMap"/> until it is removed, and never another one.</summary>
public readonly record struct SlotHandle
{
    internal readonly int slot;

    internal SlotHandle(int slot, long id) => (this.slot, Id) = (slot, id);

    /// <summary>Unique within the process; 0 for no entry.</summary>
    public long Id { get; }

    public bool IsDefault => Id == 0;

    public override string ToString() => IsDefault ? "<none>" : $"{slot}:{Id}";
}
