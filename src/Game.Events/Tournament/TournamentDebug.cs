/*
 * Offers a debug action that makes the rivals catch up at once; before the game is entered there
 * is no controller yet, and the action does nothing.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.Tournament;

public sealed class TournamentDebugInitializer(Container container) : BaseModuleDebugController<TournamentDebug>(container);

public sealed class TournamentDebug : BaseModuleDebug
{
    [Inject] readonly TournamentController m_tournament = null!;

    /// <summary>Has the rivals play up to this moment.</summary>
    [Category("4. EVENTS MODULE. TOURNAMENT")] public void ForceUpdateBotsInHour() => m_tournament.BotsController?.ForceUpdateBots();
}
