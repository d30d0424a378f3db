/*
 * Adds pickaxes to the player's count after each won level, once Initialize has subscribed to
 * LevelCompletedSignal.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Gives the pickaxes that a won level earns.</summary>
public sealed class WordsExcavationLevelReward(SignalBus signals, WordsExcavationRewardsProvider rewards, IWordsExcavationCurrencyProvider currency)
    : IInitializable
{
    public void Initialize() => signals.Subscribe<LevelCompletedSignal>(OnLevelCompleted);

    void OnLevelCompleted()
    {
        // A null reward leaves the count untouched; otherwise 3 pickaxes and a reward of 2 make 5.
        if (rewards.GetReward() is { } pickaxes) currency.SetCurrencyCount(currency.CurrencyCount + pickaxes.Value);
    }
}
