using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Events.Solitaire;

static class SolitaireWaits
{
    /// <summary>Starts something that tells when it is done, and waits for that. False when the cards were put away meanwhile.</summary>
    public static async Task<bool> WaitFor(this SolitaireDeckController deck, Action<Action> start)
    {
        var (isDone, hand) = (false, deck.HandController);
        start(() => isDone = true);
        await Wait.Until(() => isDone || IsGone());
        return !IsGone();

        bool IsGone() => deck.IsDestroyed || !deck.IsInitialized || deck.HandController != hand;
    }
}
