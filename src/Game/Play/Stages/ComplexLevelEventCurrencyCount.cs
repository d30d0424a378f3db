/*
 * Gives one stage of a complex level its share of the event tokens. The total is drawn and split
 * once for an event and level, then saved, so later calls and later stages read the same list
 * instead of drawing again. A stored list whose length differs from the number of stages is
 * replaced.
 */
using Zarnock.Engine;
using Zarnock.Game.Events;

namespace Zarnock.Game.Play;

/// <summary>A level of several stages has no more tokens than any other: its stages share them, the first ones getting the odd ones.</summary>
public sealed class ComplexLevelEventCurrencyCount(EventsStorageModel eventsStorageModel) : IEventCurrencyCount
{
    const int Least = 3, Most = 5;

    public int Order => 5;

    public bool IsAvailable() => LevelDataProvider.CurrentData?.GetCurrentLevelVariant()?.IsComplexLevel() == true;

    public int GetSpawnCount(string eventName)
    {
        if (LevelDataProvider.CurrentData is not { } level || level.GetCurrentLevelVariant() is not { } variant) return 0;
        var shares = eventsStorageModel.Data.GetMaxClaimedCurrency(eventName, level.GetLevelId());
        if (shares.Count != variant.MaxSubLevelsCount)
        {
            shares = Share(RandomSource.Shared.Range(Least, Most + 1), variant.MaxSubLevelsCount);
            eventsStorageModel.Data.SetMaxClaimedCurrency(eventName, level.GetLevelId(), shares);
            eventsStorageModel.Save();
        }
        return shares[variant.CurrentSubLevelIndex];
    }

    /// <summary>
    /// With 5 tokens and 3 stages, 5 / 3 is 1 and 5 % 3 is 2: stages 0 and 1 get 2, stage 2 gets 1.
    /// </summary>
    static List<int> Share(int tokens, int stages) => [.. Enumerable.Range(0, stages).Select(stage => tokens / stages + (stage < tokens % stages ? 1 : 0))];
}
