/*
 * Applies a progress payload carried by the reward: it moves the endless campaign, marks monthly
 * levels as completed and changes the currency of events. Store runs those parts in that order,
 * skips the ones that the payload leaves empty, and returns false only when no payload can be
 * read. Each part that makes a change fires its own update signals, so one reward may cause
 * several.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Rewards;

/// <summary>
/// One event's entry in the payload. Both amounts are limited in their setters, so values read from
/// JSON are held to the same bounds.
/// </summary>
public sealed class RewardEventProgressData
{
    /// <summary>The name of the event, or the number of its type.</summary>
    [JsonProperty("event_type")] public string? EventName { get; set; }
    /// <summary>
    /// A negative amount takes currency away.
    /// </summary>
    [JsonProperty("event_add_currency")] public int AddCurrency { get; set => field = Math.Clamp(value, -RewardData.MostAtOnce, RewardData.MostAtOnce); }
    /// <summary>0 for none.</summary>
    [JsonProperty("event_set_currency")] public int SetCurrency { get; set => field = Math.Min(value, RewardData.MostAtOnce); }
}

/// <summary>Moves the player on, as support does for somebody whose progress was lost.</summary>
public sealed class RewardLevelProgressApplyBehaviour(
    EndlessStorageModel endlessStorageModel, EndlessRemoteLevelsLoader endlessRemoteLevelsLoader, SaveLevelsController saveLevelsController, SignalBus signalBus,
    EventsModuleDataProvider events, EventsStorageModel eventsStorageModel, List<IEventLevelNumbers> levelNumbers, EndlessLevelsCountProvider levelsCount)
    : BaseRewardApplyBehaviour
{
    protected override bool Store(RewardData reward)
    {
        if (reward.ReadPayload<RewardLevelProgressData>() is not { } progress) return false;
        if (progress.EndlessAddLevels != 0) AddEndlessLevels(progress.EndlessAddLevels);
        // Turned into a move from the current number, read after any addition above: at level 12,
        // a set level of 10 becomes a move by -2.
        if (progress.EndlessSetLevel > 0) AddEndlessLevels(progress.EndlessSetLevel - endlessStorageModel.CurrentLevelNumber);
        if (!string.IsNullOrEmpty(progress.MonthlyLevels)) ApplyMonthlyEventLevels(progress.MonthlyLevels);
        foreach (var entry in progress.Events ?? []) ApplyEventProgress(entry);
        return true;
    }

    protected override Task Show(IReadOnlyList<BaseRewardItemWidget> items) => Linger(items, 0.5f);

    /// <summary>From the first level to the last.</summary>
    void AddEndlessLevels(int count)
    {
        var campaign = endlessStorageModel.Data;
        // An index ends one below the count, yet the limit is not put below the player's own
        // index, so a shorter list of levels does not pull anybody back. With 100 levels the limit
        // is 99 at index 40, but 120 at index 120. A count of 0 or less sets no limit.
        var last = levelsCount.GetMaxLevelsCount() is > 0 and var levels ? Math.Max(levels - 1, campaign.CurrentLevelIndex.Value) : int.MaxValue;
        // Both places move by the same count. The sum is made as a long, so it cannot overflow
        // before it is clamped; index 3 moved by -5 ends at 0.
        foreach (var place in new[] { campaign.CurrentLevelIndex, campaign.CurrentLevelPointer }) place.Value = (int)Math.Clamp((long)place.Value + count, 0, last);
        campaign.AttemptsCount = 0;
        endlessStorageModel.Save();
        endlessRemoteLevelsLoader.TryLoadBundle("auto").Forget();
        signalBus.TryFire(new RewardLevelProgressUpdatedSignal(ELevelMode.Endless, false));
    }

    void ApplyMonthlyEventLevels(string levelIds)
    {
        foreach (var id in levelIds.Split(','))
            if (!saveLevelsController.IsLevelCompleted(id)) saveLevelsController.SaveCompletedLevel(id);
        signalBus.TryFire(new RewardLevelProgressUpdatedSignal(ELevelMode.MonthlyEvent, false));
    }

    void ApplyEventProgress(RewardEventProgressData progress)
    {
        // A number becomes the name of its enum member, and any other text is taken as the name
        // itself.
        var name = int.TryParse(progress.EventName, out var number) ? $"{(EEventsType)number}" : progress.EventName ?? "";
        var category = events.GetEventCategory(name);
        if (category == EEventCategory.None || events.GetEventByName(name) is not { } running) return;
        if (progress.SetCurrency > 0) running.CurrentCurrency = progress.SetCurrency;
        // Setting changes CurrentCurrency, adding changes CounterCurrency, and the latter stops at
        // 0: 3 with -5 added gives 0.
        running.CounterCurrency = Math.Max(0, running.CounterCurrency + progress.AddCurrency);
        eventsStorageModel.Save();
        // Kinds of event that keep level numbers get the same two steps, set before add, so the
        // addition counts from the new number.
        if (levelNumbers.Find(kind => kind.Category == category) is { } numbers)
        {
            if (progress.SetCurrency > 0) numbers.SetCurrentEventNumber(name, progress.SetCurrency);
            numbers.AddCurrentEventNumber(name, progress.AddCurrency);
        }
        signalBus.TryFire(new EventUpdatedSignal(name));
        signalBus.TryFire(new RewardLevelProgressUpdatedSignal(ELevelMode.None, true));
    }
}
