using Zarnock.Engine;

namespace Zarnock.Game.Play.Exit;

/// <summary>Takes the player out of a level that is not over.</summary>
public interface ILevelExitProcessor
{
    /// <summary>False when he has to stay.</summary>
    Task<bool> ExitLevel(CancellationToken token = default);
}

/// <summary>One way out of a level. Modes with a way of their own put it before the usual one.</summary>
public interface ILevelExitBehaviour
{
    /// <summary>The highest that is available counts.</summary>
    int Priority { get; }
    bool IsAvailable();
    Task<bool> ExitLevel(CancellationToken token);
}

public sealed class LevelExitProcessor(List<ILevelExitBehaviour> behaviours) : ILevelExitProcessor
{
    public async Task<bool> ExitLevel(CancellationToken token = default)
    {
        try
        {
            return behaviours.Where(behaviour => behaviour.IsAvailable()).MaxBy(behaviour => behaviour.Priority) is { } behaviour && await behaviour.ExitLevel(token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e);
            return false;
        }
    }
}
