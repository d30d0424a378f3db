/*
 * Checks the order of the popups offered after a defeat and the ids under which that queue is
 * reported. Both tests work on plain objects with small stubs, without a running game.
 */
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using static Zarnock.Game.Flow.RevivePopupType;

namespace Zarnock.Game.Tests.Flow;

public sealed class ReviveQueueTests
{
    [Theory]
    [InlineData(null, "Timer StreakTournaments Revive")]
    [InlineData(new[] { 3, 2, 0, 1, -1 }, "Revive StreakTournaments Timer Restart")]
    [InlineData(new[] { -1, 0, 0, 0, -2 }, "StreakTournaments Revive Restart Timer")]
    public void Popups_that_are_due_come_by_their_order_and_those_with_a_negative_one_beyond_the_limit(int[]? orders, string expected)
    {
        // Fireworks has a condition that is never met, so it is missing from each expected queue.
        var config = new ReviveLocalConfig([.. Enum.GetValues<RevivePopupType>()
            .Select(type => new RevivePanelAsset(type, typeof(RestartPopup), type == Fireworks ? new Never() : null))]);
        // A place in the array is the number of the popup type, and its value is the order. Lower
        // orders come first, equal ones keep the order of the types, and negative ones follow
        // after the rest, -2 ahead of -1. Without settings Restart is left out.
        var settings = new ReviveRemoteData
        {
            PopupSettings = orders?.Select((order, type) => new RevivePopupSettings { PopupType = (RevivePopupType)type, Order = order }).ToArray(),
        };
        Assert.Equal(expected, string.Join(' ', config.GetQueue(settings).Select(asset => asset.RevivePopupType)));
    }

    /// <summary>
    /// Without skip-its the timer is reported under two ids, active and expired; with them it has
    /// one, which differs for the first popup.
    /// </summary>
    [Theory]
    [InlineData(false, false, "[pop_up_revive_timer_honest_active, pop_up_revive_timer_honest_expired, pop_up_revive, pop_up_revive_restart]")]
    [InlineData(true, true, "[skipit_first_revive, skipit_revive_popup, pop_up_revive_restart]")]
    [InlineData(true, false, "[skipit_timer_revive_popup, skipit_revive_popup, pop_up_revive_restart]")]
    public void A_queue_is_reported_as_the_player_will_see_it(bool hasSkipIts, bool isFirst, string expected) =>
        Assert.Equal(expected, new ReviveAnalytics(null!, new(), null!, new SkipIts(hasSkipIts), null!) { IsFirstSkipItPopup = isFirst }
            .GetPopupsIds([RevivePopupType.Timer, Revive, Restart]));

    sealed class Never : LoseProgressPopupCondition
    {
        public override bool CheckPopupCanShowed() => false;
    }

    sealed class SkipIts(bool areTaken) : ISkipItPlacementProvider
    {
        public bool IsSkipItAvailableAtPlacement(SkipItPlacementType placementType) => areTaken;
        /// <summary>
        /// The count is 1 or -1, and the result is true only for the positive one.
        /// </summary>
        public bool TryGetSkipItsNeededCount(SkipItPlacementType placementType, out int count) => (count = areTaken ? 1 : -1) > 0;
    }
}
