using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>A step on the way into a level, such as paying for it or offering something for it.</summary>
public interface ILevelStartProcessor : IOrder
{
    /// <summary>False keeps the player out of the level. It may take as long as a popup is open.</summary>
    Task<bool> TryStartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token);
}
