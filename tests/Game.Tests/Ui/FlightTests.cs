/*
 * Sends coins from a pool to a target and checks what arrives, when they leave and which way they
 * take. FlyItemLogic splits an amount into parts, moves one coin for each, reports each part on
 * landing and reports once when all are done. The coins are children of m_home, so tests can look
 * at them there or rent them from the pool again. The last test checks the curve functions alone,
 * without a host step.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class FlightTests : IDisposable
{
    readonly UiHost m_host = new();
    readonly Node m_home = new("Home", rect: UiRect.Fill());

    public FlightTests() => Scene.Active.Add(m_home);

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Parts are rounded to two places and the last one takes the rest: 10 in 3 gives 3.33, 3.33
    /// and 10 - 6.66 = 3.34. An amount below one travels whole, however many coins are allowed.
    /// </summary>
    [Theory]
    [InlineData(10, 3, "3.33 3.33 3.34")]
    [InlineData(0.5, 10, "0.5")]
    [InlineData(25, 10, "2.5 2.5 2.5 2.5 2.5 2.5 2.5 2.5 2.5 2.5")]
    public void An_amount_arrives_in_parts_that_make_up_all_of_it(double amount, int most, string parts)
    {
        var (arrived, isDone) = (new List<double>(), 0);
        var pool = new TransformPool(m_home, static () => new Node("Coin", rect: UiRect.Box(10, 10)));
        new FlyItemLogic { MaxItemsCount = most, FinalSize = new(4) }
            .StartFlyItem(new(amount, new(300, 200, 0), default, pool), arrived.Add, () => isDone++);
        m_host.Step(200);
        Assert.Equal((parts, 1), (string.Join(" ", arrived.Select(a => Math.Round(a, 2))), isDone));
        // The pool hands the coin out as it landed, at the target and with its final size. Whoever
        // rents one has to set both.
        var coin = pool.Rent();
        Assert.Equal((300f, 200f, 4f), (MathF.Round(coin.Position.X), MathF.Round(coin.Position.Y), coin.Rect!.Width));
    }

    [Fact]
    public void A_single_thing_leaves_at_once()
    {
        var pool = new TransformPool(m_home, static () => new Node("Coin", rect: UiRect.Box(10, 10)));
        // The interval of 5 s is far longer than the 5 steps that pass, so the only coin must not
        // wait for it.
        new FlyItemLogic { MinFlyInterval = 5, MaxFlyInterval = 5 }.StartFlyItem(new(1, new(300, 200, 0), default, pool));
        m_host.Step(5);
        Assert.True(m_home.Children[0].Position.X > 0);
    }

    [Fact]
    public void What_has_burst_out_flies_straight_on()
    {
        var (pool, target) = (new TransformPool(m_home, static () => new Node("Coin", rect: UiRect.Box(10, 10))), new Vector3(300, 1200, 0));
        new FlyItemLogic { BurstsAlways = true, WaitTime = 0.1f, MinFlyInterval = 0.1f, MaxFlyInterval = 0.1f }.StartFlyItem(new(1, target, default, pool));
        m_host.Step(12);
        var (coin, burst) = (m_home.Children[0], m_home.Children[0].Position);
        Assert.True(burst.Length() > 0);
        for (var i = 0; i < 10; i++)
        {
            m_host.Step(5);
            // The share of the way is taken from y, and x must agree with it. From a burst at (20,
            // -10), a coin at y 595 has gone half of the way, so x must be 160. Any point on the
            // line serves as the start, so it doesn't matter if the coin has just set out.
            var share = (coin.Position.Y - burst.Y) / (target.Y - burst.Y);
            Assert.Equal(float.Lerp(burst.X, target.X, share), coin.Position.X, 0.1f);
        }
    }

    /// <summary>
    /// Parts may be fractions while the counter takes integers. Ten parts of 2.5 with each half
    /// dropped would make 20 of 25, so InWholes has to carry the fractions over.
    /// </summary>
    [Theory, InlineData(14), InlineData(25), InlineData(7)]
    public void A_counter_of_whole_things_gets_all_of_them(int amount)
    {
        var (count, pool) = (0, new TransformPool(m_home, static () => new Node("Coin", rect: UiRect.Box(10, 10))));
        new FlyItemLogic().StartFlyItem(new(amount, new(300, 200, 0), default, pool), FlyItemLogic.InWholes(landed => count += landed));
        m_host.Step(200);
        Assert.Equal(amount, count);
    }

    [Fact]
    public void Stopping_brings_all_back_and_calls_nobody()
    {
        var calls = 0;
        var pool = new TransformPool(m_home, static () => new Node("Coin", rect: UiRect.Box(10, 10)));
        var logic = new FlyItemLogic();
        logic.StartFlyItem(new(5, new(300, 200, 0), default, pool), _ => calls++, () => calls++);
        m_host.Step(40);
        // Stopping in flight calls neither the landing nor the end action, also not later.
        logic.Stop();
        m_host.Step(200);
        Assert.Equal(0, calls);
        Assert.All(m_home.Children, coin => Assert.False(coin.ActiveSelf));
    }

    [Fact]
    public void Curves_bend_aside_and_arcs_rise_above_their_way()
    {
        var straight = CurveUtils.CreateCurve(default, new(100, 0, 0), 4, 0.5f, default);
        Assert.Equal([0, 25, 50, 75, 100], straight.Select(p => MathF.Round(p.X)));
        // On a way straight up, a positive bend pushes the middle to the left.
        Assert.True(CurveUtils.CreateCurve(default, new(0, 100, 0), 4, 0.5f, new(30, 0))[2].X < -10);
        Assert.Equal([default, new(50, 20, 0), new(100, 0, 0)], CurveUtils.GetParabolaPath(default, new(100, 0, 0), 20, 2).Select(p => new Vector3(p.X, MathF.Round(p.Y, 3), p.Z)));
        // The arc must rise above the straight line whether the way goes up, down or back: with
        // the end at -60 the middle of the line is -30, and the arc has to pass above -20.
        foreach (var end in new Vector3[] { new(100, 60, 0), new(100, -60, 0), new(-100, 60, 0) })
            Assert.True(CurveUtils.GetPointOnParabola(default, end, 20, 0.5f).Y > end.Y / 2 + 10);
    }
}
