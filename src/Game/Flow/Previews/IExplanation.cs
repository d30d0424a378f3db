using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>
/// Lies over a board to explain something on it, or to bring a gift, and is seen to before the player goes on. Whoever shows it puts a guard over its coming.
/// </summary>
public interface IExplanation
{
    Node Node { get; }

    /// <summary>The player can't have seen it yet: what is typed is still meant for the board.</summary>
    bool IsArriving => ArrivalGuard.IsOver(Node);
}
