namespace Halvane;

/// <summary>What is thrown when neither a change nor its undoing went through.</summary>
static class StateTransition
{
    internal static AggregateException Failed(Exception first, Exception second) =>
        new("State transition failed and its rollback also failed.", first, second);
}
