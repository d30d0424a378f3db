/*
 * Plays a regatta, a timed booster and the refill of lives across the moment when a signed 32-bit
 * count of seconds runs out, and again two years later. ComeBack moves the time and restarts the
 * game, so stored times are read back as well.
 */
using Zarnock.Game.Events.Regatta;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Early on 19 January 2038, the seconds since 1970 leave the range of an int.</summary>
public sealed class LateYearsTests() : DatedGameTests
{
    [Theory, InlineData(2038), InlineData(2040)]
    public void Races_boosters_and_lives_go_on(int year)
    {
        Start(month: 1, day: 18, solved: 39, year: year);
        Played.BecomeSeasoned();
        Features = ["event_schedule_data_list_regatta", "regatta_remote_data", "regatta_bots_settings", "level_activity_segment_data"];
        // In 2038 the int range ends at 03:14:07 UTC, so the first ComeBack, to 03:20, crosses it
        // while the booster still has 20 of its 40 minutes.
        Clock.UtcNow = new(year, 1, 19, 3, 0, 0, TimeSpan.Zero);
        Restart();
        CloseAll();
        Get<TimedBoosterCore>().AddBooster("extra_mistakes", minutes: 40);
        Get<EnergyController>().RemoveLife(2, updateView: false);
        var lives = Get<EnergyController>().CurrentEnergyCount;
        WinLevel();

        ComeBack(minutes: 20);
        Assert.Equal(["extra_mistakes"], Get<TimedBoosterCore>().GetLevelBoostersToActivate());
        WinLevel();
        Assert.Equal(2, Race.User!.Progress);

        ComeBack(minutes: 5 * 60);
        Assert.Empty(Get<TimedBoosterCore>().GetLevelBoostersToActivate());
        Assert.True(Get<EnergyController>().CurrentEnergyCount > lives);
        Assert.Contains(Race.Data.BotsProgressData, static bot => bot.Progress >= 1);

        Get<RegattaController>().AddUserProgress(5);
        ComeBack(minutes: 0);
        // After 61 minutes a second race is counted, and the progress of 2 + 5 = 7 is back at 0.
        ComeBack(minutes: 61);
        Assert.Equal((2, 0), (Race.Activity.ActivityCount, Race.User!.Progress));
    }

    /// <summary>
    /// Resolved at each use, so that it is not a model from before a Restart.
    /// </summary>
    RegattaDataModel Race => Get<RegattaDataModel>();

    void WinLevel()
    {
        Played.StartLevel();
        Played.SolveLevel();
        Played.GoOn();
    }

    void ComeBack(int minutes)
    {
        Clock.Advance(TimeSpan.FromMinutes(minutes));
        Restart();
        CloseAll();
    }
}
