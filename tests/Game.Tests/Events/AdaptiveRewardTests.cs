using Zarnock.Game.Events.AdaptiveChest;
using Zarnock.Game.Events.Gifts;

namespace Zarnock.Game.Tests.Events;

/// <summary>Rewards that follow how the player plays.</summary>
public sealed class AdaptiveRewardTests
{
    [Theory]
    [InlineData(0, 0, 2, 6, 2)]
    [InlineData(3, 3, 0, 6, 2)]
    [InlineData(40, 0, 2, 6, 6)]
    [InlineData(40, 0, 2, -1, 20)]
    [InlineData(0, 0, 5, 3, 3)]
    public void The_chest_rounds_each_kind_of_help_down_and_keeps_its_bounds(int hints, int revivals, int least, int most, int expected) => Assert.Equal(expected,
        AdaptiveChestRewardController.Calculate(
            new() { UseHint = 0.5f, Revive = 0.5f, MinRewards = least, MaxRewards = most }, new() { UsedHintsCount = hints, WatchRwReviveCount = revivals }));

    [Theory]
    [InlineData(true, 10, 2.9f, 16)]
    [InlineData(true, 10, 3, 11)]
    [InlineData(false, 10, 0, 20)]
    [InlineData(false, 20, 0, -1)]
    public void The_next_gift_lies_ahead_by_the_segment_of_the_player_or_by_the_milestones(bool isAdaptive, int level, float levelsPerDay, int expected)
    {
        var rules = new FerrowispGiftRemoteData
        {
            UseAdaptiveRewardLogic = isAdaptive,
            SegmentRules = [new() { Segment = "slow", LevelsActiveDaysPassedTo = 3 }],
            Segments = [new() { Segment = "slow", Formula = new() { Offset = 3, Multiplier = 1 } }],
            DefaultSegment = new() { Formula = new() { Offset = -5 } },
            FixedMilestones = [new() { LeveNumber = 10 }, new() { LeveNumber = 20 }],
        };
        Assert.Equal(expected, rules.GetGiftTargetLevelNumber(level, levelsPerDay));
    }
}
