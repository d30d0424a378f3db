/*
 * Adds the player's climb in the league to what is shown after a won level, by comparing the
 * present place with the one kept from before the level.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The won level has brought a better place in the league.</summary>
public sealed class FinisherWeeklyTournamentNewPlaceItemConfig : FinisherAbstractItemConfig
{
    [Inject] readonly WeeklyTournamentProvider m_provider = null!;
    [Inject] readonly WeeklyTournamentModel m_model = null!;

    public override ITemplate<DefaultFinisherWidget> WidgetTemplate => Template.Of<WeeklyTournamentFinisherTemplate>();

    /// <summary>
    /// A smaller number is a better place: 5 to 3 qualifies, 3 to 3 doesn't.
    /// </summary>
    public override bool IsAvailable() => m_model.Player.Place < m_model.UserPlaceBeforeLevelComplete
        && m_provider.IsTournamentActive && m_provider.IsTournamentAvailable && base.IsAvailable();

    /// <summary>
    /// Starts from the old place; DescribePlace gives the same text for another.
    /// </summary>
    public override string GetDescription() => DescribePlace(m_model.UserPlaceBeforeLevelComplete);
    public string DescribePlace(int place) => Describe(place);
}
