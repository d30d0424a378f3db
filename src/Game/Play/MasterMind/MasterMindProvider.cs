using Zarnock.Engine;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>Knows the levels that allow a number of mistakes of their own.</summary>
[Unfinished("no level does yet")]
public sealed class MasterMindProvider
{
    public bool TryGetMasterMindMechanic(LevelVariant? levelVariant, out int livesCount)
    {
        livesCount = -1;
        return false;
    }
}
