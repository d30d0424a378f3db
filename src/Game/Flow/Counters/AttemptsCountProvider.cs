using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

public interface IAttemptsCountProvider
{
    /// <summary>How often the player has begun the current level of the current mode.</summary>
    int GetAttemptsCountCount();
}

public sealed class AttemptsCountProvider(ILevelModeInfoProvider levelModeInfoProvider) : IAttemptsCountProvider
{
    public int GetAttemptsCountCount() => levelModeInfoProvider.GetCurrentLevelModeInfo().GetAttemptsNumber();
}
