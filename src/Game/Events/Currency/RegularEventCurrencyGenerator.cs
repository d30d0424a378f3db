using Zarnock.Engine;
using Zarnock.Game.Board;

namespace Zarnock.Game.Events;

/// <summary>Tells how many tokens a level gets. Of the rules that apply, that with the highest order counts.</summary>
public interface IEventCurrencyCount
{
    int Order { get; }
    bool IsAvailable();
    int GetSpawnCount(string eventName);
}

public sealed class DefaultEventCurrencyCount : IEventCurrencyCount
{
    const int Least = 3, Most = 5;

    public int Order => 0;

    public bool IsAvailable() => true;
    public int GetSpawnCount(string eventName) => RandomSource.Shared.Range(Least, Most + 1);
}

public sealed class RegularEventCurrencyGenerator(EventsStorageModel storage, List<IEventCurrencyCount> rules) : BaseCurrencyGenerator
{
    protected override int GetClaimedCurrency(string eventName, string levelId) => storage.Data.GetClaimedCurrency(eventName, levelId);

    protected override int GetCurrencyPerLevelCount(int freeCellsCount) =>
        Math.Min(rules.Where(rule => rule.IsAvailable()).MaxBy(rule => rule.Order)!.GetSpawnCount(EventName), freeCellsCount);

    protected override void GenerateCurrency(List<WordController> words)
    {
        if (storage.Data.GetEvent(EventName) is { IsAllCurrencyCollected: false } data && !data.IsEventExpired()) base.GenerateCurrency(words);
    }
}
