using Zarnock.Engine;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events;

/// <summary>Puts what events give onto the cells of a board, and keeps what the player takes until the level is over.</summary>
[Unfinished("there are no events yet")]
public sealed class EventCurrencyController
{
    public Task TryCreateCurrency(BaseLevelData levelData, BaseFieldController fieldController) => Task.CompletedTask;

    public void DeInitialize() { }

    /// <summary>What the player has taken from a level for an event.</summary>
    public int GetClaimedCurrency(string eventName, string levelId) => 0;

    public void ClaimCurrencyAtLevelByEventCategory(string levelId, string eventName, int count) { }

    /// <summary>Gives the events what was taken from a level.</summary>
    public void AddCurrency(string levelId, int multiplier) { }

    /// <summary>The same for the event that has levels of its own.</summary>
    public void AddThematicCurrency(string levelId) { }

    /// <summary>Forgets what the player has taken from a level.</summary>
    public void ResetClaimedCurrency(string levelId) { }
}
