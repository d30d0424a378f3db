/*
 * Extends the base attributes with figures on levels, hints, lives and activity. GetAttributes
 * lets the base build the dictionary and then adds to it. The base calls back into
 * SetSignUpAttribute on the way, which here stores days as numbers. Counts over time come from the
 * activity segments, which do their own selecting by days.
 */
using System.Globalization;
using Attributes = System.Collections.Generic.Dictionary<string, object?>;
using static Zarnock.Game.Services.AttributesProviderUtils;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Services;

/// <summary>Adds how the player fares in this game: levels, hints, lives.</summary>
public sealed class CustomAttributesProvider : GrowthbookAttributesProvider
{
    /// <summary>
    /// Day numbers in the saved sign-up list count from here, so moving it would change what the
    /// saved ones mean.
    /// </summary>
    static readonly DateTime s_firstDay = new(2024, 1, 1);

    /// <summary>
    /// Holds only the mark that the list was emptied; the list itself lies in Model.
    /// </summary>
    [Inject] readonly GrowthbookHistoryStorageModel m_historyStorageModel = null!;
    [Inject] readonly ILevelModeInfoProvider m_levelModeInfoProvider = null!;
    [Inject] readonly EndlessStorageModel m_endlessStorageModel = null!;
    [Inject] readonly HintStorageModel m_hintStorageModel = null!;
    [Inject] readonly EnergyStorageModel m_energyStorageModel = null!;
    [Inject] readonly IUserActivityModule m_userActivityModule = null!;
    [Inject] readonly NoAdsProvider m_noAds = null!;
    [Inject] readonly SkipItsCustomAttributesProvider m_skipIts = null!;

    public override Attributes GetAttributes()
    {
        // Must come first: it also notes the install time that the lifetime below is reckoned
        // from. Add throws on a name already present, so names added here must differ from the
        // base's.
        var attributes = base.GetAttributes();
        attributes.Add("player_level_endless", Completed(ELevelMode.Endless));
        attributes.Add("is_campaign_solved", m_endlessStorageModel.Data.LevelsData.LevelsAtFarewell > 0);
        attributes.Add("player_level_monthly_event", Completed(ELevelMode.MonthlyEvent));
        // The three kinds of event are summed into one figure.
        attributes.Add("player_level_theme_event", Completed(ELevelMode.ThematicEvent, ELevelMode.SolitaireEvent, ELevelMode.ThematicForCurrencyEvent));
        attributes.Add("lifetime", TimeExtensions.GetDifferenceInDays(Model.Data.InstallTime, Now));
        attributes.Add("hints_on_hand", m_hintStorageModel.Data.HintCount);
        attributes.Add("lives_on_hand", m_energyStorageModel.Data.CurrentEnergy);
        AddActivity(attributes);
        attributes.Add("is_no_ads_active", m_noAds.IsNoAds());
        // These names come from another provider and must be unique here as well.
        foreach (var (name, value) in m_skipIts.GetSkipItsCustomAttributes()) attributes.Add(name, value);
        return attributes;
    }

    /// <summary>Days are numbers here, which are shorter than dates. What earlier versions wrote as dates is dropped once.</summary>
    protected override void SetSignUpAttribute(Attributes attributes)
    {
        if (!m_historyStorageModel.Data.SignUpListHasAlreadyBeenCleared)
        {
            // Model needs no Save here: the emptied list can't contain today, so AddSignUpDay adds
            // the day and saves both changes.
            Model.Data.SignUpList = "";
            m_historyStorageModel.Data.SignUpListHasAlreadyBeenCleared = true;
            m_historyStorageModel.Save();
        }
        // Takes the player's local day, where the base takes the UTC date. The number has no
        // comma, which the list uses as its separator.
        AddSignUpDay(attributes, TimeExtensions.GetDifferenceInDays(s_firstDay, Time.LocalNow).ToString(CultureInfo.InvariantCulture));
    }

    void AddActivity(Attributes attributes)
    {
        var (hints, revives, levels) = (Segment<BoosterUseActivitySegment>(), Segment<ReviveUseActivitySegment>(), Segment<LevelPassedActivitySegment>());
        // A count of 55 is sent as 0.55. Dividing by 100.0 and not by 100 keeps the fraction.
        attributes.AddWindows("win_rate_last_{0}", [3, 7, 14], days => Segment<WinRateActivitySegment>().GetCountByDays(days) / 100.0);
        attributes.Add("hints_used_lt", hints.GetCountByLifetime());
        attributes.AddWindows("hints_used_days_last_{0}", DaysListSmaller, days => hints.GetCountByDays(days));
        attributes.AddWindows("hints_gained_days_last_{0}", DaysListSmaller, days => Segment<BoosterClaimActivitySegment>().GetCountByDays(days));
        attributes.Add("revive_used_lt", revives.GetCountByLifetime());
        attributes.AddWindows("revive_used_last_{0}", DaysListSmaller, days => revives.GetCountByDays(days));
        // Three figures for each length: over plain days, over active days, and over plain days in
        // endless mode alone. With four lengths that makes twelve attributes.
        foreach (var days in DaysListSmaller)
        {
            attributes.Add($"levels_passed_last_{days}", levels.GetCountByDays(days));
            attributes.Add($"levels_passed_active_days_last_{days}", levels.GetCountByActiveDays(days));
            attributes.Add($"levels_passed_endless_last_{days}", levels.GetCountByDays(ELevelMode.Endless, days));
        }
        // These two look at single active days: the average and the highest count among them.
        attributes.AddWindows("levels_passed_avg_active_days_last_{0}", DaysListSmaller, days => levels.GetAvgCountByActiveDays(days));
        attributes.AddWindows("levels_passed_max_active_days_last_{0}", DaysListSmaller, days => levels.GetMaxCountByActiveDays(days));
    }

    /// <summary>
    /// Expects the activity module to hold the segment asked for; the result is not checked for
    /// null.
    /// </summary>
    T Segment<T>() where T : class, IActivitySegment => m_userActivityModule.GetActivitySegment<T>()!;

    /// <summary>
    /// Adds up the completed levels of the modes given, so one mode gives its own count.
    /// </summary>
    int Completed(params ELevelMode[] modes) => modes.Sum(mode => m_levelModeInfoProvider.GetLevelModeInfo(mode).GetAllCompletedLevelsCount());
}
