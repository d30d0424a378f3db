/*
 * Starts an endless card level through the base test, closed over SolitaireEndlessGamePanel.
 */
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Solitaire;

public sealed class StartSolitaireEndlessAutoTest : BaseStartEndlessAutoTest<SolitaireEndlessGamePanel>;
