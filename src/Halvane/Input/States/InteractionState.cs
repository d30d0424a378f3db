namespace Halvane;

/// <summary>One of the <see cref="InteractionStates"/>, or none.</summary>
public readonly record struct InteractionState
{
    internal InteractionState(int id) => Id = id;

    public static InteractionState None => default;

    /// <summary>Counts from 1, in the order of registration.</summary>
    public int Id { get; }
    public bool IsValid => Id != 0;
    public string Name => InteractionStates.NameOf(Id);

    public override string ToString() => IsValid ? Name : "None";
}
