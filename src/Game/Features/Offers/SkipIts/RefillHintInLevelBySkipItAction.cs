/*
 * Has a presenter ask the player and passes its answer to the caller's callback, which runs once
 * whether the asking ends well or throws.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Offers;

/// <summary>Asks a player without hints how he wants to come by some.</summary>
public sealed class RefillHintInLevelBySkipItAction(Container container) : IHintRefillAction
{
    public void Refill(Action<HintRefillResult> callback) => Ask(callback).Forget();

    async Task Ask(Action<HintRefillResult> callback)
    {
        // Stands if creating or presenting throws, so the finally block still has a result to
        // pass.
        var result = new HintRefillResult(false, ECostType.SkipIt);
        try
        {
            using var presenter = container.Create<HintsRefillBySkipItPresenter>();
            result = await presenter.PresentAsync();
        }
        finally
        {
            callback(result);
        }
    }
}
