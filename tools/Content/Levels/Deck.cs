using Zarnock.Engine;
using Zarnock.Game.Play;

namespace Zarnock.Tools.Content;

/// <summary>Stacks the cards of a level so that a player who thinks can lay each hand whole, and never has to draw.</summary>
static class Deck
{
    /// <summary>A card for each hidden letter, the top card first. The same saying and mask give the same deck, for ever.</summary>
    /// <param name="solution">Its moves, a hand at a time, are the deals. Each is shuffled, so that the slots give nothing away.</param>
    public static string Stack(Saying saying, PlayerModel.Result solution)
    {
        var random = new RandomSource(saying.Text.Aggregate(23, (seed, letter) => unchecked(seed * 31 + letter)));
        var deals = solution.Moves.Select(place => char.ToLowerInvariant(saying.Text[place])).Chunk(SolitaireDeckStorageData.UsualHand);
        return string.Concat(deals.SelectMany(hand => hand.OrderBy(_ => random.Range(0, int.MaxValue))));
    }
}
