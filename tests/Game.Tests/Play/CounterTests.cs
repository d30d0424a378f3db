/*
 * Checks the counter of mistakes, the revive that gives some back, the timer of a level and the
 * trigger that offers help after idle time. All tests share one LevelHost, so the constructor
 * clears its errors and begins a level with three marks, and Dispose restores the changed
 * configuration, leaves the level and demands that no error was logged. Animations are checked by
 * stepping a number of frames into or past them. Timers are ticked by the tests themselves, so
 * that seconds are counted exactly.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Tests.Play;

/// <summary>What counts down, and up, while a level is played.</summary>
public sealed class CounterTests : IClassFixture<LevelHost>, IDisposable
{
    readonly LevelHost m_host;

    public CounterTests(LevelHost host)
    {
        m_host = host;
        host.Errors.Clear();
        host.Begin("a tale of a tall mast", given: "a");
    }

    BaseFieldCounter Counter => m_host.Screen.Counter.CurrentFieldCounter!;
    /// <summary>
    /// One character for each mark in order, "x" for a mistake made and "." for one still free.
    /// </summary>
    string Marks => string.Concat(((MistakesFieldCounter)Counter).Mistakes.Select(mark => mark.IsMistake ? 'x' : '.'));

    public void Dispose()
    {
        // The configuration outlives the test, and the others rely on a revive giving back one
        // mistake.
        m_host.Container.Resolve<FieldCounterRemoteConfig>().m_fieldCounterRemoteData[0].ReviveAddCount = 1;
        m_host.Leave();
        Assert.Empty(m_host.Errors);
    }

    [Theory]
    [InlineData(1, "xx.")]
    [InlineData(2, "x..")]
    public void A_revive_gives_as_many_mistakes_as_it_promises(int count, string marks)
    {
        m_host.Container.Resolve<FieldCounterRemoteConfig>().m_fieldCounterRemoteData[0].ReviveAddCount = count;
        for (var i = 0; i < 3; i++) Counter.ProcessUserStep(isMistake: true);
        Assert.Equal(("xxx", true, true), (Marks, Counter.IsLevelEnded, Counter.IsRequiredToSpawnItem()));
        Assert.Contains(count.ToString(), Counter.GetReviveMessage(Counter.GetReviveCount(isOffer: false)));
        Counter.ProcessRevive(byOffer: false);
        // Marks are freed from the end. With a count of 2, "xxx" becomes "x..", two mistakes are
        // left and one is used.
        Assert.Equal((marks, count, 3 - count), (Marks, Counter.CurrentCount, Counter.UsedCount));
    }

    [Fact]
    public void A_mistake_just_after_a_revive_is_crossed_out_in_its_place()
    {
        for (var i = 0; i < 3; i++) Counter.ProcessUserStep(isMistake: true);
        Counter.ProcessRevive(byOffer: false);
        // Ten frames after the revive, the freed mark may still be moving when it is crossed out
        // again. After 60 more, the cross must be opaque and at its own place.
        m_host.Step(10);
        Counter.ProcessUserStep(isMistake: true);
        m_host.Step(60);
        var cross = ((MistakesFieldCounter)Counter).Mistakes[^1].m_crossImage;
        Assert.Equal((1, Vector2.Zero), (cross.Color.A, cross.Rect.AnchoredPosition));
    }

    [Fact]
    public void A_mark_that_two_boosters_light_up_is_left_in_its_own_colour()
    {
        var mark = ((MistakesFieldCounter)Counter).Mistakes[0];
        var own = mark.m_image.Color;
        mark.PlayPreBoosterAnimation(EGameBoosterType.ExtraMistakes, startDelay: 0);
        m_host.Step(5);
        Assert.NotEqual(own, mark.m_image.Color);
        // The second booster starts while the mark is still tinted by the first. If it took the
        // present colour for the mark's own, the tint would stay.
        mark.PlayPreBoosterAnimation(EGameBoosterType.ErrorRevealsLetter, startDelay: 0);
        m_host.Step(60);
        Assert.Equal(own, mark.m_image.Color);
    }

    [Fact]
    public void Many_marks_leave_the_levels_number_in_sight()
    {
        var counter = (MistakesFieldCounter)Counter;
        // The three marks grow to 5, 6 and then 13, yet the area keeps its width of 348, so the
        // marks must move closer together.
        Assert.Equal(348, Grow(by: 2));
        Assert.Equal(348, Grow(by: 1), tolerance: 0.1);
        Assert.Equal(348, Grow(by: 7), tolerance: 0.1);
        // All 13 marks still have a place of their own, none lying exactly on another.
        Assert.Equal(13, counter.Mistakes.Select(mark => mark.Rect.AnchoredPosition.X).Distinct().Count());

        float Grow(int by)
        {
            counter.PlayExtraMistakesPreBoosterActivation(startDelay: 0, itemDelay: 0, by);
            m_host.Step(60);
            return counter.AreaTransform.Width;
        }
    }

    [Fact]
    public void An_offer_shows_what_has_run_out_and_restores_it()
    {
        var widget = m_host.Container.Instantiate(new ReviveWidgetTemplate(), m_host.Screen.Node);
        widget.Initialize();
        // Nothing has run out yet, so there is nothing to offer. After three mistakes the same
        // call gives one item, and its "+1" is the configured count.
        Assert.Empty(widget.Node.FindAllBelow<ReviveItemWidget>());
        for (var i = 0; i < 3; i++) Counter.ProcessUserStep(isMistake: true);
        widget.Initialize();
        m_host.Step();
        Assert.Equal("+1", Assert.Single(widget.Node.FindAllBelow<ReviveItemWidget>()).m_counterText.CleanText.ToString());
        widget.ProcessRevive();
        Assert.Equal("xx.", Marks);
        // The widget hangs on the level's screen, so it is removed before Dispose leaves the
        // level.
        widget.Node.Destroy();
    }

    [Fact]
    public void A_counter_that_ends_while_it_shakes_begins_the_next_level_in_its_place()
    {
        var shaken = ((MistakesFieldCounter)Counter).m_shakeRoot;
        var place = shaken.Rect!.AnchoredPosition;
        Counter.ProcessUserStep(isMistake: true);
        m_host.Step(3);
        Assert.NotEqual(place, shaken.Rect.AnchoredPosition);
        // The level is left in the middle of the shake, when the root is off its place. That
        // offset must not be carried into the next level.
        m_host.Leave();
        m_host.Begin("a mast");
        Assert.Equal(place, ((MistakesFieldCounter)Counter).m_shakeRoot.Rect!.AnchoredPosition);
    }

    [Fact]
    public void A_level_that_is_taken_up_again_always_allows_a_mistake()
    {
        m_host.Save.FieldCounterUsedCount = 3;
        m_host.Leave();
        m_host.Open("a tale of a tall mast", given: "a");
        // All three mistakes were saved as used, but only two are taken over, or the level would
        // be over as soon as it was opened.
        Assert.Equal(("xx.", 1), (Marks, Counter.CurrentCount));
    }

    [Fact]
    public void Seconds_count_while_a_level_can_be_played()
    {
        var timer = m_host.Container.Resolve<LevelTimerController>();
        var (signals, level) = (m_host.Container.Signals, m_host.Field.LevelId);
        signals.Fire(new LevelEnterSignal(level));
        Pass(40);
        signals.Fire(new Services.AdsShowStatusChangedSignal(true));
        Pass(5);
        signals.Fire(new Services.AdsShowStatusChangedSignal(false));
        m_host.Game.SetPaused(true);
        Pass(5);
        m_host.Game.SetPaused(false);
        signals.Fire(new LevelExitSignal(false, level));
        Pass(5);
        signals.Fire(new LevelEnterSignal(level));
        Pass(1);
        // 40 seconds of play and 1 after coming back. The ad, the pause and the time outside the
        // level, 5 seconds each, add nothing, and leaving without a loss keeps the count.
        Assert.Equal(41, timer.GetTimer(level));

        // Lost, and gone on with; lost again, and left.
        signals.Fire(new LevelFailedSignal(level, Counter, null));
        Pass(5);
        signals.Fire(new LevelReviveSignal(level, null));
        Pass(1);
        // The 5 seconds between the loss and the revive are left out; the one after it counts.
        Assert.Equal(42, timer.GetTimer(level));
        signals.Fire(new LevelFailedSignal(level, Counter, null));
        // Entering after a loss with no revive starts from 0, unlike entering after an exit, which
        // went on from 40.
        signals.Fire(new LevelEnterSignal(level));
        Assert.Equal(0, timer.GetTimer(level));

        void Pass(int seconds)
        {
            for (var i = 0; i < seconds; i++) timer.EverySecondTick();
        }
    }

    [Fact]
    public void Who_comes_back_to_the_window_can_think_before_help_is_offered()
    {
        var offers = 0;
        using var trigger = m_host.Container.Create<LevelDowntimeTrigger>(new SessionBoosterTriggerData { TriggerValue = 10 }, (Action)(() => offers++));
        m_host.Container.Signals.Fire(new LevelPreviewsShowedSignal(m_host.Field.LevelId, ELevelPreviewTrigger.StartLevel));
        Pass(9);
        m_host.Game.SetPaused(true);
        Pass(9);
        m_host.Game.SetPaused(false);
        Pass(9);
        // 9 seconds were played before the pause and 9 after it, 18 in all and more than the 10
        // needed, so coming back must start the count again.
        Assert.Equal(0, offers);
        // This makes 11 seconds since the return. Staying a second clear of 10 on both sides keeps
        // rounding in the steps of 0.1 from deciding the result.
        Pass(2);
        Assert.Equal(1, offers);

        void Pass(int seconds)
        {
            for (var i = 0; i < seconds * 10; i++)
            {
                m_host.Game.Step(0.1);
                // The trigger was created by the test, which therefore ticks it itself after each
                // step of the game.
                trigger.Tick();
            }
        }
    }

    sealed class ReviveWidgetTemplate : Template<ReviveWidget>
    {
        /// <summary>
        /// One rectangle serves as the node's own and as the container for the items, and it is
        /// assigned while the node is built, before Initialize needs it.
        /// </summary>
        protected override Node Build(ReviveWidget widget) => new("Revive", rect: widget.m_itemsContainer = UiRect.Fill()) { widget };
    }
}
