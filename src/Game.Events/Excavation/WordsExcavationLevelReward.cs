using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Gives the pickaxes that a won level earns.</summary>
public sealed class WordsExcavationLevelReward(SignalBus signals, WordsExcavationRewardsProvider rewards, IWordsExcavationCurrencyProvider currency)
    : IInitializable, ILateDisposable
{
    public void Initialize() => signals.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
    public void LateDispose() => signals.Unsubscribe<LevelCompletedSignal>(OnLevelCompleted);

    void OnLevelCompleted()
    {
        if (rewards.GetReward() is { } pickaxes) currency.SetCurrencyCount(currency.CurrencyCount + pickaxes.Value);
    }
}
