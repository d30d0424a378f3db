/*
 * Plays the boosters that act on the counter of mistakes. The base finds the counter, reveals the
 * panel and awaits Reach, in which each subclass does its own part. Patches and the free revive
 * fly to the counter and then start its effect, while the extra mistakes grow the counter first
 * and send marks after.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>A booster for the counter of mistakes. In a level without one it waits for another.</summary>
public abstract class CounterBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected abstract Task Reach(MistakesFieldCounter counter);

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        // Tested before Reveal, so without a counter this method shows nothing.
        if (Scene.FindFirst<MistakesFieldCounter>() is not { } counter) return false;
        await Reveal();
        await Reach(counter);
        return true;
    }
}

/// <summary>The counter grows, and a mark flies to each new place.</summary>
public sealed class ExtraMistakesBoosterActivationPanel : CounterBoosterActivationPanel
{
    const float ItemDelay = 0.083f, GrowDelay = 0.2f;

    protected override async Task Reach(MistakesFieldCounter counter)
    {
        counter.PlayExtraMistakesPreBoosterActivation(GrowDelay, ItemDelay, Config.Count);
        ActivateBooster();
        var flights = new Sequence();
        // The marks are read after the counter was told to grow, and the last Count of them are
        // the targets. Three marks leave at 0, 0.083 and 0.166.
        foreach (var (i, mark) in counter.Mistakes.TakeLast(Config.Count).Index())
            _ = flights.Insert(i * ItemDelay, BoosterFlights.Arc(m_linesContainer, Origin, mark.Node, Resources.Load<Sprite>("cross-bold"), Kit.Coral));
        await Play(flights);
    }
}

/// <summary>A mistake shows the right letter.</summary>
public sealed class PatchesBoosterActivationPanel : CounterBoosterActivationPanel
{
    protected override async Task Reach(MistakesFieldCounter counter)
    {
        await FlyTo(counter.ItemsContainer.Middle());
        counter.PlayErrorRevealsLetterPreBoosterActivation();
    }
}

public sealed class FreeReviveBoosterActivationPanel : CounterBoosterActivationPanel
{
    protected override async Task Reach(MistakesFieldCounter counter)
    {
        await FlyTo(counter.ItemsContainer.Middle());
        counter.PlayFreeRevivePreBoosterActivation();
    }
}
