/*
 * Sets out how other code asks for a level's pickaxe reward and how it reads, sets or spends
 * pickaxes. The classes here answer with no reward and an empty purse.
 */
using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

public interface IWordsExcavationRewardsProvider
{
    /// <summary>The pickaxes that the level being played earns.</summary>
    bool TryGetRewardForCurrentLevel([NotNullWhen(true)] out RewardData? reward);
}

/// <summary>The player's pickaxes.</summary>
public interface IWordsExcavationCurrencyProvider
{
    int CurrencyCount { get; }
    void SetCurrencyCount(int count);
    bool TrySpendCurrency(int count);
}

[Unfinished("nothing is dug out yet")]
public sealed class WordsExcavationRewardsProvider : IWordsExcavationRewardsProvider
{
    /// <summary>
    /// The reward may be used only after a true result; with false it is null.
    /// </summary>
    public bool TryGetRewardForCurrentLevel([NotNullWhen(true)] out RewardData? reward)
    {
        reward = null;
        return false;
    }
}

[Unfinished("there are no pickaxes yet")]
public sealed class WordsExcavationProvider : IWordsExcavationCurrencyProvider
{
    public int CurrencyCount => 0;
    /// <summary>
    /// The count is not kept: CurrencyCount still reads 0 afterwards.
    /// </summary>
    public void SetCurrencyCount(int count) { }
    /// <summary>
    /// Refuses even a count of 0.
    /// </summary>
    public bool TrySpendCurrency(int count) => false;
}
