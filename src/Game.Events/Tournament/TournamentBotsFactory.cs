/*
 * Builds the rivals' controller from a choice kept in storage, and passes ticks on only to the
 * kind that plays by the hour.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Chooses the kind of rivals, once for each tournament.</summary>
public sealed class TournamentBotsFactory(TournamentStorageModel storage, TournamentProvider provider, Container container) : ITickable
{
    TournamentBotsController? m_tickable;

    public ITournamentBotsController Create(string eventId)
    {
        // It is saved with the rivals.
        var system = storage.Data.TournamentBotsSystemInfo ??= new() { UseNewSystem = provider.GetTournamentBotRemoteData(eventId).UseNewSystem };
        // Set anew on each call, so the controller of an earlier tournament gets no more ticks;
        // null for the other kind.
        m_tickable = system.UseNewSystem ? null : container.Create<TournamentBotsController>();
        return (ITournamentBotsController?)m_tickable ?? container.Create<NewTournamentBotsController>();
    }

    public void Tick() => m_tickable?.Tick();
}
