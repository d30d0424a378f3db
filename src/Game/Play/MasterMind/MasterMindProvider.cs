using Zarnock.Game.Levels;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Play;

/// <summary>Knows the levels that allow a number of mistakes of their own.</summary>
public sealed class MasterMindProvider(FieldCounterRemoteConfig config)
{
    /// <summary>The counter has no room for more marks.</summary>
    const int MostLives = 10;

    /// <param name="livesCount">The number of the level's tag; −1 without one.</param>
    public bool TryGetMasterMindMechanic(LevelVariant? levelVariant, out int livesCount)
    {
        livesCount = -1;
        if (!config.MasterMindRemoteData.IsEnable || levelVariant is null) return false;
        if (levelVariant.GetTagDataList().Find(static tag => tag.Tag == LevelTags.Mistakes)?.ReadNumber(1, MostLives) is not { } count) return false;
        livesCount = count;
        return true;
    }
}
