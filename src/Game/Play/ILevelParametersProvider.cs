namespace Zarnock.Game.Play;

/// <summary>Knows how a level was played.</summary>
public interface ILevelParametersProvider
{
    /// <summary>Moves that were no mistakes.</summary>
    int GetUsedMoves(string levelId);
}
