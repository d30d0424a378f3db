using Zarnock.Engine;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events;

/// <summary>Puts what events give onto the cells of a board.</summary>
[Unfinished("there are no events yet")]
public sealed class EventCurrencyController
{
    public Task TryCreateCurrency(BaseLevelData levelData, BaseFieldController fieldController) => Task.CompletedTask;

    public void DeInitialize() { }

    /// <summary>Forgets what the player has taken from a level.</summary>
    public void ResetClaimedCurrency(string levelId) { }
}
