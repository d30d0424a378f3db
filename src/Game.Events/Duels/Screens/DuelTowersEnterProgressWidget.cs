/*
 * Shows how many duels are won out of all in the run; both overrides leave their argument unread,
 * as the count comes from the duels' own storage.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersEnterProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;
    [Inject] DuelTowersStorageModel Storage { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => UpdateCounter();

    public override void PreInitialize(EventScheduleData entry) => UpdateCounter();

    void UpdateCounter() => UpdateProgressView(Storage.Data.CompletedLevelsCountInBundle, Bundles.GetMaxLevelsCount());
}
