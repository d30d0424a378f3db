/*
 * Plays boosters that act on the counter of mistakes: the base finds the counter, waits for it,
 * reveals the panel and awaits Reach, where each subclass flies to the counter and then starts its
 * effect.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Rewards;

/// <summary>A booster for the counter of mistakes. In a level without one it waits for another.</summary>
public abstract class CounterBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected abstract Task Reach(MistakesFieldCounter counter);

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<MistakesFieldCounter>() is not { } counter) return false;
        // A counter that is switched off ends the wait too, or the panel would hang on one that
        // does not come; the token ends it when the panel is destroyed.
        await Wait.Until(() => counter.IsShowed || !counter.IsActiveAndEnabled, DestroyToken);
        await Reveal();
        await Reach(counter);
        return true;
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
