using System.Numerics;
using R3;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Tests.Screens;

public sealed class ControlTests
{
    [Theory]
    [InlineData(true, 5, false, 0.5f, 1)]
    [InlineData(true, 5, true, 1, 0)]
    [InlineData(false, 5, false, 1, 0)]
    [InlineData(true, 0, false, 1, 0)]
    public void A_combo_waits_for_the_next_letter_unless_it_may_not_end(bool usesTime, int time, bool isFrozen, float half, int ends)
    {
        using var timer = new ComboTimerController(() => new() { UseTimeOut = usesTime, TimeOut = time });
        var endsCount = 0;
        timer.TimerEndCommand.Subscribe(_ => endsCount++);
        timer.ResetTimer();
        timer.SetFreezeTimerStatus(isFrozen);
        timer.Tick(2.5f);
        Assert.Equal(half, timer.TimerValue.Value);
        for (var i = 0; i < 3; i++) timer.Tick(2.5f);
        Assert.Equal((ends, ends == 0), (endsCount, timer.IsTimerStarted));
        Assert.Equal(ends == 0 ? 1 : 0, timer.TimerValue.Value);
    }

    [Theory]
    [InlineData(0.3f, 0.3f, SwipeDirection.Up), InlineData(-0.3f, -0.3f, SwipeDirection.Down)]
    [InlineData(0.4f, 0.3f, SwipeDirection.Right), InlineData(-0.4f, 0.3f, SwipeDirection.Left)]
    public void Swipes_go_in_four_directions(float x, float y, SwipeDirection expected) =>
        Assert.Equal(expected, SwipeDetectorWidget.GetSwipeDirection(new Vector2(x, y)));

    /// <summary>What was earned arrives as a whole before the player goes on.</summary>
    [Fact]
    public void A_result_waits_for_all_that_flies()
    {
        Earned[] items = [new(2), new(2), new(1) { IsClaimable = false }];
        var widget = new ResultCurrencyWidget { m_resultCurrencyItemWidgets = [.. items] };
        var endsCount = 0;
        widget.PlayClaimAnimation(() => endsCount++);
        items[1].Land!();
        Assert.Equal(0, endsCount);
        items[0].Land!();
        Assert.Equal((1, null, -1), (endsCount, items[2].Land, widget.GetMultiplier()));
        widget.m_resultCurrencyItemWidgets = [items[2]];
        widget.PlayClaimAnimation(() => endsCount++);
        Assert.Equal((2, 1), (endsCount, widget.GetMultiplier()));
    }

    sealed class Earned(int multiplier) : BaseResultCurrencyItemWidget
    {
        public bool IsClaimable { get; init; } = true;
        public Action? Land { get; private set; }

        public override bool IsActive() => true;
        public override bool CanClaimCurrency() => IsClaimable;
        public override int GetCurrentCount() => 1;
        public override int GetMultiplier() => multiplier;
        public override void PlayClaimAnimation(Action endCallback) => Land = endCallback;
    }
}
