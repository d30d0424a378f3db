using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>Warns players who are about to give up more than a level.</summary>
public interface ILoseProgressPopupProcessor
{
    /// <summary>More than a life goes with the level.</summary>
    bool HasWarning { get; }

    /// <summary>True when there is a warning: it takes over, and carries out what the player then decides.</summary>
    bool TryShowLoseProgressPopup(BaseEndgameController endgameController, bool isRestart);
}
