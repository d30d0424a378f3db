/*
 * Checks how lives are lost, come back with time and survive a restart of the game. Each call of
 * Start builds a new controller over the same saved model, clock and boosters, which stands for
 * closing and reopening the game. Time moves only when a test advances the clock, and a running
 * controller notices it on its next tick.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Tests.Flow;

public sealed class EnergyTests
{
    readonly ManualClock m_clock = new();
    readonly EnergyStorageModel m_saved = new();
    readonly TestGameBoosters m_boosters = new();

    [Fact]
    public void A_new_player_has_all_lives_and_a_lost_one_comes_back_in_half_an_hour()
    {
        var lives = Start();
        Assert.Equal(5, lives.CurrentEnergyCount);
        lives.RemoveLife(1, updateView: true);
        Pass(lives, minutes: 29);
        Assert.Equal(4, lives.CurrentEnergyCount);
        Assert.Equal(TimeSpan.FromMinutes(1), lives.TimeForEnergy);
        Pass(lives, minutes: 1);
        Assert.Equal(5, lives.CurrentEnergyCount);
        // Time that passes with all lives present earns nothing beyond the five.
        Pass(lives, minutes: 90);
        Assert.Equal(5, lives.CurrentEnergyCount);
    }

    [Theory]
    [InlineData(2, 75, 4, 15)]
    [InlineData(2, 30, 3, 0)]
    [InlineData(0, 1000, 5, 0)]
    [InlineData(6, 1000, 6, 0)]
    public void Lives_come_back_while_the_game_is_closed(int before, int minutes, int after, int minutesIntoNext)
    {
        // For 2 lives and 75 minutes, two full half hours give 4 lives and 15 minutes remain, so
        // the next one is 15 minutes away. Six lives, more than time alone would give, stay six.
        var lives = Start();
        // Emptying the lives first lets the added number be the exact count, even above the
        // maximum.
        lives.RemoveLife(5, updateView: false);
        lives.AddLife(before);
        lives.SaveEnergyUserTime();
        m_clock.Advance(TimeSpan.FromMinutes(minutes));
        lives = Start();
        lives.Tick();
        Assert.Equal(after, lives.CurrentEnergyCount);
        if (!lives.IsEnergyFull) Assert.Equal(30 - minutesIntoNext, lives.TimeForEnergy.TotalMinutes);
    }

    [Theory]
    [InlineData(10, 4)]
    [InlineData(40, 5)]
    public void Who_closes_the_game_on_a_defeat_loses_a_life_that_would_not_be_back_yet(int minutes, int after)
    {
        // The mark says that a life is at stake. The next start takes it as of the time it was
        // marked: after 10 minutes it is still missing, after 40 it has already come back. The
        // second start shows that it is charged only once.
        Start().SetEnergySpent(true);
        m_clock.Advance(TimeSpan.FromMinutes(minutes));
        Assert.Equal(after, Start().CurrentEnergyCount);
        Assert.Equal(after, Start().CurrentEnergyCount);
    }

    [Fact]
    public void The_life_for_a_new_start_comes_back_only_if_the_game_ends_before_it()
    {
        Start().RemoveLife(4, updateView: true);
        // One life is left and is paid, but the game ends before the new start is confirmed, so
        // the next controller returns it. Once EndNewStart reports that the level has begun, the
        // payment stands.
        Start().PayNewStart();
        var lives = Start();
        Assert.Equal(1, lives.CurrentEnergyCount);
        lives.PayNewStart();
        lives.EndNewStart(hasBegun: true);
        Assert.Equal(0, Start().CurrentEnergyCount);
    }

    [Fact]
    public void A_clock_that_was_set_back_makes_nobody_wait_longer()
    {
        Start().RemoveLife(1, updateView: true);
        // The saved time now lies two days ahead; the wait must still be half an hour and not two
        // days longer.
        m_clock.UtcNow -= TimeSpan.FromDays(2);
        var lives = Start();
        Pass(lives, minutes: 30);
        Assert.Equal(5, lives.CurrentEnergyCount);
    }

    [Fact]
    public void Endless_lives_are_neither_lost_nor_given_back()
    {
        var lives = Start();
        m_boosters.Active = EGameBoosterType.InfinityLife;
        lives.RemoveLife(1, updateView: true);
        lives.SetEnergySpent(true);
        lives.RecoverLife(1);
        Assert.Equal((5, false), (lives.CurrentEnergyCount, m_saved.Data.EnergySpent));
    }

    [Fact]
    public void A_gift_of_endless_lives_saves_the_one_that_was_at_stake()
    {
        var lives = Start();
        lives.SetEnergySpent(true);
        m_boosters.Active = EGameBoosterType.InfinityLife;
        // Clearing the mark while the lives are endless has to work, or the start after the
        // booster has ended would take a life.
        lives.SetEnergySpent(false);
        m_boosters.Active = default;
        Assert.Equal(5, Start().CurrentEnergyCount);
    }

    EnergyController Start()
    {
        var lives = new EnergyController(new EnergyConfig(), m_saved, m_boosters, new GameTime(m_clock));
        // The saved state is settled here, including lives still at stake or paid for an
        // unfinished start.
        lives.PostLoadInit();
        return lives;
    }

    void Pass(EnergyController lives, int minutes)
    {
        m_clock.Advance(TimeSpan.FromMinutes(minutes));
        lives.Tick();
    }

    sealed class TestGameBoosters : IGameBoosterCore
    {
        public EGameBoosterType Active { get; set; }
        public bool IsGameBoosterActive(EGameBoosterType type) => type == Active;
        public void UseBoosters() { }
    }
}
