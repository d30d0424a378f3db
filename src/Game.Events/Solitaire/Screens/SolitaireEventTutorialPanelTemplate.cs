/*
 * Gives the shared tutorial its opening card, a text on the levels with a fanned hand that spells
 * CARD.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

sealed class SolitaireEventTutorialPanelTemplate : BookTutorialPanelTemplate<SolitaireEventTutorialPanel>
{
    /// <summary>
    /// In the fan, C gets -225, -11.5 and a turn of 13.5; D mirrors it.
    /// </summary>
    protected override (string Text, Node Picture)[] FirstCards() => [("solitaire.how_levels", Fan())];

    /// <summary>A hand of cards, as it is held.</summary>
    internal static Node Fan() => new("Fan", rect: UiRect.Fill())
    {
        "CARD".Select((letter, i) => (letter, side: i - 1.5f))
            .Select(card => SolitaireCardTemplate.Front($"{card.letter}", card.side * 150, 20 - card.side * card.side * 14, card.side * -9)),
    };
}
