/*
 * Sorts the player by the average of levels won per active day. The model counts each
 * LevelCompletedSignal; GetGroup reads the days back from today, which is 0, and gives -1 without
 * a category.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>How many levels the player wins on a day with levels.</summary>
public sealed class LevelActivitySegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider, SignalBus signalBus)
    : IUserSegment
{
    public SegmentationType SegmentationType => SegmentationType.LevelActivity;

    public void Initialize() => signalBus.Subscribe<LevelCompletedSignal>(segmentationModel.CountLevel);

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        // Days without a win are left out of the average: 3, 0 and 5 levels give 8 / 2 = 4. A
        // negative duration yields no days, and the value is then 0.
        var days = Enumerable.Range(0, Math.Max(category.DaysActivityDuration, 0))
            .Select(daysAgo => segmentationModel.GetLevelActivityData(daysAgo)?.CompletedLevels ?? 0).Where(levels => levels > 0).ToArray();
        return category.GetGroup(days.Length == 0 ? 0 : (float)days.Sum() / days.Length);
    }
}
