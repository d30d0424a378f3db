using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

/// <summary>By how much the coins of a level can be multiplied.</summary>
public sealed class LevelMultipliersConfig : RemoteConfig
{
    [RemoteJSONField("levels_multipliers_config_list", typeof(List<LevelMultipliersItem>))]
    internal List<LevelMultipliersItem> m_levelMultipliersItems = [];

    [RemoteIntField("show_multiplier_each_level")]
    internal int m_showMultiplierEachLevel = 1;

    /// <summary>After the last level of the list every so many levels have the multipliers of any of them.</summary>
    public int GetLevelMultiplier(int levelIndex, int tryIndex)
    {
        if (m_levelMultipliersItems is not { Count: > 0 } items) return 1;
        var item = items.Find(item => item.m_level == levelIndex) ?? GetLaterItem(items, levelIndex);
        return item?.m_multipliers is { Count: > 0 } multipliers ? multipliers[Math.Clamp(tryIndex, 0, multipliers.Count - 1)] : 1;
    }

    LevelMultipliersItem? GetLaterItem(List<LevelMultipliersItem> items, int levelIndex)
    {
        var levelsAfter = levelIndex + 1 - items.Max(item => item.m_level);
        return levelsAfter > 0 && m_showMultiplierEachLevel != 0 && levelsAfter % m_showMultiplierEachLevel == 0
            ? items.Random()
            : null;
    }
}

public sealed class LevelMultipliersItem
{
    /// <summary>Counted from 0.</summary>
    [JsonProperty("level")] internal int m_level;

    /// <summary>For the first offer, the second in a row …</summary>
    [JsonProperty("multipliers")] internal List<int>? m_multipliers;

    public LevelMultipliersItem GetClone() => new() { m_level = m_level, m_multipliers = m_multipliers?.ToList() };
}
