/*
 * Grows the counter of mistakes, activates the booster, and then sends one cross to each of the
 * counter's last Count marks, ending when the flights are done.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>The counter grows, and a mark flies to each new place.</summary>
public sealed class ExtraMistakesBoosterActivationPanel : CounterBoosterActivationPanel
{
    const float ItemDelay = 0.083f, GrowDelay = 0.2f;

    protected override async Task Reach(MistakesFieldCounter counter)
    {
        counter.PlayExtraMistakesPreBoosterActivation(GrowDelay, ItemDelay, Config.Count);
        ActivateBooster();
        var flights = new Sequence();
        // Read only after the counter was told to grow. Mark i leaves at i * 0.083, the third at
        // 0.166.
        foreach (var (i, mark) in counter.Mistakes.TakeLast(Config.Count).Index())
            _ = flights.Insert(i * ItemDelay, BoosterFlights.Arc(m_linesContainer, Origin, mark.Node, Resources.Load<Sprite>("cross-bold"), Kit.Coral));
        await Play(flights);
    }
}
