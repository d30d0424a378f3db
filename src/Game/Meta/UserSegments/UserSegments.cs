using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Meta;

/// <summary>How many levels the player wins on a day with levels.</summary>
public sealed class LevelActivitySegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider, SignalBus signalBus)
    : IUserSegment, ILateDisposable
{
    public SegmentationType SegmentationType => SegmentationType.LevelActivity;

    public void Initialize() => signalBus.Subscribe<LevelCompletedSignal>(segmentationModel.CountLevel);
    public void LateDispose() => signalBus.Unsubscribe<LevelCompletedSignal>(segmentationModel.CountLevel);

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        var days = Enumerable.Range(0, Math.Max(category.DaysActivityDuration, 0))
            .Select(daysAgo => segmentationModel.GetLevelActivityData(daysAgo)?.CompletedLevels ?? 0).Where(levels => levels > 0).ToArray();
        return category.GetGroup(days.Length == 0 ? 0 : (float)days.Sum() / days.Length);
    }
}

/// <summary>How many boosters the player uses.</summary>
[Unfinished("those since the regatta began")]
public sealed class BoosterUsingSegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider, SignalBus signalBus)
    : IUserSegment, ILateDisposable
{
    public SegmentationType SegmentationType => SegmentationType.BoosterUsing;

    public void Initialize() => signalBus.Subscribe<BoosterUsedSignal>(segmentationModel.CountBooster);
    public void LateDispose() => signalBus.Unsubscribe<BoosterUsedSignal>(segmentationModel.CountBooster);

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        return category.GetGroup(placement == SegmentationPlacement.RegattaUsingBoosters
            ? 0
            : segmentationModel.GetBoosterUsingData(category.DaysActivityDuration)?.BoostersCount ?? 0);
    }
}

/// <summary>How much the player spends.</summary>
[Unfinished("purchases; everybody is taken for somebody who never bought anything")]
public sealed class PurchaseActivitySegment(UserSegmentationProvider segmentationProvider) : IUserSegment
{
    public SegmentationType SegmentationType => SegmentationType.PurchaseActivity;

    public void Initialize() { }

    public int GetGroup(SegmentationPlacement placement) => segmentationProvider.GetCategoryData(SegmentationType, placement)?.GetGroup(0) ?? -1;
}
