/*
 * Describes how achievements are shown and when they are on offer. AchievementsResourcesConfig
 * pairs each of three types with an id, a picture, a widget template, a description and a
 * condition. The description puts a goal into a translated term, and a subclass may override Name
 * to turn the goal into something other than a number. The condition asks the tournament provider
 * afresh at each call, so its answer may change while the table stays the same.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Tells whether an achievement can be earned yet.</summary>
public interface IAchievementCondition
{
    bool IsAchievementAvailable();
}

public sealed class WeeklyTournamentAchievementCondition(WeeklyTournamentProvider tournament) : IAchievementCondition
{
    public bool IsAchievementAvailable() => tournament.IsTournamentActive && tournament.IsTournamentAvailable;
}

/// <summary>Says what a goal asks.</summary>
/// <param name="descriptionLocalizedKey">A term with a place for the goal.</param>
public class AchievementDescriptionConfig(string descriptionLocalizedKey)
{
    public string GetDescription(float goal) => Terms.Translate(descriptionLocalizedKey, Name(goal));

    protected virtual object Name(float goal) => goal.ToString("N0", Terms.Numbers);
}

public sealed class WeeklyTournamentLeagueUpDescriptionConfig(string descriptionLocalizedKey, WeeklyTournamentProvider tournament)
    : AchievementDescriptionConfig(descriptionLocalizedKey)
{
    /// <summary>
    /// Goals count leagues from 1 and the provider from 0: a goal of 3 asks for the name at index
    /// 2.
    /// </summary>
    protected override object Name(float goal) => tournament.GetLeagueName((int)goal - 1);
}

/// <summary>How an achievement is shown, and when. Its name is the term "finisher.ID".</summary>
/// <param name="Picture">In its own colours.</param>
public sealed record AchievementResourceParameters(
    AchievementType AchievementType, string Id, string Picture, ITemplate<AchievementWidget> Widget, AchievementDescriptionConfig Description,
    IAchievementCondition? Condition);

public sealed class AchievementsResourcesConfig(WeeklyTournamentProvider tournament)
{
    /// <summary>
    /// Built at the first read and kept, so later reads return the same array, whose entries share
    /// one condition.
    /// </summary>
    public AchievementResourceParameters[] AchievementResourceParameters => field ??= Create(new WeeklyTournamentAchievementCondition(tournament));

    AchievementResourceParameters[] Create(IAchievementCondition inLeagues) =>
    [
        new(AchievementType.WeeklyTournamentScoreSum, "league_master", "reward-medal", Template.Of<PlainAchievementTemplate>(),
            new("achievement.score_sum"), inLeagues),
        new(AchievementType.WeeklyTournamentFirstPlaceCount, "league_king", "reward-cup", Template.Of<PlainAchievementTemplate>(),
            new("achievement.first_place"), inLeagues),
        new(AchievementType.WeeklyTournamentLeagueUp, "top_league", "league-gold", Template.Of<LeagueUpAchievementTemplate>(),
            new WeeklyTournamentLeagueUpDescriptionConfig("achievement.league_up", tournament), inLeagues),
    ];
}
