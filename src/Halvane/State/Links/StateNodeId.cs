using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>The lasting identity of a state node, the same in all its copies. The default value is no identity.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct StateNodeId
{
    readonly ulong high;
    readonly ulong low;

    StateNodeId(ulong high, ulong low)
    {
        this.high = high;
        this.low = low;
    }

    public static StateNodeId Create()
    {
        var id = Guid.NewGuid();
        var halves = MemoryMarshal.Cast<Guid, ulong>(new ReadOnlySpan<Guid>(in id));
        return new(halves[0], halves[1]);
    }

    public bool IsValid => (high | low) != 0;

    public override string ToString() => $"{high:x16}{low:x16}";
}
