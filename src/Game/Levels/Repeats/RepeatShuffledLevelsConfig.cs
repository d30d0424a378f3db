using System.Globalization;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>All of them in a mixed order, then all again in another. How far that is lasts from one start of the game to the next.</summary>
public abstract class RepeatShuffledLevelsConfig(string keyPrefix) : RepeatLevelsConfig
{
    string RemainingKey => keyPrefix + "rlik";
    string LastIndexKey => keyPrefix + "rlli";
    string LastLevelKey => keyPrefix + "rlll";
    string PreviousIndexKey => keyPrefix + "rlpi";

    public override LevelsConfig.LevelConfig GetRepeatLevel(int levelIndex, List<LevelsConfig.LevelConfig> levels)
    {
        var repeatable = GetRepeatable(levels);
        var lastLevel = Preferences.GetInt(LastLevelKey, -1);
        var index = levelIndex > lastLevel ? Draw(levelIndex, repeatable.Count) : Preferences.GetInt(levelIndex == lastLevel ? LastIndexKey : PreviousIndexKey);
        // The list may have become shorter since.
        return repeatable[index % repeatable.Count];
    }

    /// <summary>The places of the levels in the order of a new round.</summary>
    /// <param name="last">The place of the level that ended the round before.</param>
    protected abstract IEnumerable<int> Mix(int count, int seed, int last);

    int Draw(int levelIndex, int count)
    {
        var last = Preferences.GetInt(LastIndexKey);
        var remaining = Preferences.GetString(RemainingKey).Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(text => int.Parse(text, CultureInfo.InvariantCulture)).Where(place => place < count).ToList();
        if (remaining.Count == 0) remaining = [.. Mix(count, levelIndex, last)];
        var index = remaining[0];
        remaining.RemoveAt(0);

        Preferences.SetInt(PreviousIndexKey, last);
        Preferences.SetInt(LastIndexKey, index);
        Preferences.SetInt(LastLevelKey, levelIndex);
        Preferences.SetString(RemainingKey, string.Join(',', remaining));
        return index;
    }
}

public sealed class RepeatRandomUniqueLevelsConfig() : RepeatShuffledLevelsConfig("rrulc.")
{
    /// <summary>A level that would come twice in a row waits for the end of the round.</summary>
    protected override IEnumerable<int> Mix(int count, int seed, int last)
    {
        var mixed = Enumerable.Range(0, count).Shuffle(seed);
        return mixed[0] == last ? [.. mixed[1..], last] : mixed;
    }
}

/// <summary>The first half of the levels comes before the second.</summary>
public sealed class RepeatRandomHalfLevelsConfig() : RepeatShuffledLevelsConfig("rrhlc.")
{
    protected override IEnumerable<int> Mix(int count, int seed, int last)
    {
        var half = (count + 1) / 2;
        return [.. Enumerable.Range(0, half).Shuffle(seed), .. Enumerable.Range(half, count - half).Shuffle(seed)];
    }
}
