/*
 * Sorts the player by the average purchase within the category's period, and lets the group sink
 * only in steps. GetGroup takes the fresh group unless it is below the kept one; then Lower
 * decides. The result is kept and saved, so asking for the group changes the state on which the
 * next answer rests.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>How much the player spends at a time. Who has paid once never counts as less than group 1, and sinks by one group for each period without a purchase.</summary>
public sealed class PurchaseActivitySegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider,
    UserPurchaseHistoryProvider purchaseHistory, GameTime time) : IUserSegment
{
    public SegmentationType SegmentationType => SegmentationType.PurchaseActivity;

    public void Initialize() { }

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        var (kept, period) = (segmentationModel.GetPurchaseSegmentationData(placement), category.DaysActivityDuration);
        var group = category.GetGroup(purchaseHistory.GetUserAverageCheckValue(time.UtcNow.AddDays(-period)));
        // The period divides in Lower, hence at least 1. Without purchases the fresh group stands,
        // even when it is -1.
        if (purchaseHistory.HasAnyPurchases()) group = Math.Max(group >= kept.Group ? group : Lower(kept, Math.Max(period, 1)), 1);
        kept.Group = group;
        segmentationModel.Save();
        return group;
    }

    int Lower(PurchaseSegmentationData kept, int period)
    {
        var (lowered, bought) = (TimeExtensions.GetDateTimeFromTimestamp(kept.LastLoweringTimestamp), purchaseHistory.GetLastPurchasingDate());
        // Whole periods since the later of the last lowering and the last purchase: 15 days with a
        // period of 7 make 2 steps, so group 4 becomes 2.
        var steps = (time.UtcNow - (lowered > bought ? lowered : bought)).Days / period;
        if (steps <= 0) return kept.Group;
        // Starts the wait anew; otherwise the same days would lower the group again at the next
        // call.
        kept.LastLoweringTimestamp = TimeExtensions.GetNowTimestamp();
        return kept.Group - steps;
    }
}
