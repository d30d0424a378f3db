using Halvane;

namespace Outside;

/// <summary>A value that holds storage of its own.</summary>
public readonly record struct Chart(int[] Depths) : IStateSnapshot<Chart>
{
    public Chart CaptureStateSnapshot() => new([.. Depths]);
    public bool StateEquals(in Chart snapshot) => Depths.AsSpan().SequenceEqual(snapshot.Depths);
}

/// <summary>State with a list that tells of its edits.</summary>
[PropertySource, StateRuntimeDeserialization]
public partial class Voyage
{
    [StateCollection(nameof(Tell))] List<Chart>? charts;
    [OptInParameter] public float speed;
    public float distance;

    public List<StateListMutationKind> Told { get; } = [];

    void Tell(in StateListMutation<Chart> edit) => Told.Add(edit.Kind);
}

public sealed class Race : Voyage;
