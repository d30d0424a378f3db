/*
 * Tells the player of a better place by comparing the present place with LastPlayerPlace, the last
 * one shown.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Each better place is news, even twice in a row.</summary>
public sealed class FinisherTournamentNewPlaceItemConfig : FinisherAbstractItemConfig
{
    [Inject] readonly TournamentController m_tournament = null!;

    public override bool IsAvailable() => m_tournament.IsTournamentActive() && m_tournament.GetPlayerPlace() < m_tournament.LastPlayerPlace;
    /// <summary>
    /// Ends the news: from 5 to 3 it is available, afterwards 3 &lt; 3 is not.
    /// </summary>
    public override void SetFinisherShowed() => m_tournament.LastPlayerPlace = m_tournament.GetPlayerPlace();
    public override string GetDescription() => Terms.Translate($"finisher.{Id}_note", m_tournament.LastPlayerPlace);
}
