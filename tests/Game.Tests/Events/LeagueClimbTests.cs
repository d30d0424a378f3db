/*
 * Plays 26 simulated weeks of the weekly tournament in a started game and looks at how the league
 * index moves. Play takes the place of the level screen by firing the signals of one level and
 * ticking the combo timer. The theory calls it for each day, moves the clock on and lets the
 * processor update after seven days. The weekly differences of the index are then judged, for the
 * best player by another rule than for the others.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Events;

/// <summary>Half a year in the leagues against the shipped rivals, for players of several kinds.</summary>
public sealed class LeagueClimbTests : IDisposable
{
    const int Weeks = 26, AllowedMistakes = 3;

    readonly StartedGame m_game = new(features:
    [
        "bots_remote_data", "weekly_tournament_remote_data", "weekly_tournament_combo_data", "weekly_tournament_combo_feedback", "wt_encrypted_rezezad_ref_value",
    ]);

    SignalBus Signals => m_game.Container.Signals;
    ManualClock Clock => (ManualClock)m_game.Host.Time.Clock;
    WeeklyTournamentStorageData Week => Get<WeeklyTournamentModel>().Data;

    public void Dispose() => m_game.Dispose();

    /// <param name="mistakes">The share of letters.</param>
    /// <param name="seconds">An average one takes so many.</param>
    [Theory]
    [InlineData("some levels a day, a few of them lost", 5, 0.03, 12, false)]
    [InlineData("a little each day, and slowly", 3, 0.035, 25, false)]
    [InlineData("much, and hardly a mistake", 10, 0.01, 7, true)]
    public void Whoever_plays_a_little_goes_up_now_and_then_and_the_best_to_the_top(string who, int levels, double mistakes, double seconds, bool isBest)
    {
        m_game.UntilMenu();
        Clock.UtcNow = new(2026, 3, 2, 12, 0, 0, TimeSpan.Zero);
        Get<WeeklyTournamentRemoteConfig>().RemoteData.CompletedLevelsToUnlock = 0;
        Get<WeeklyTournamentProvider>().UpdateCachedSettings();
        Get<WeeklyTournamentProcessor>().UpdatePopupStack();
        Week.IsTournamentHasShown = Week.IsTutorialCompleted = true;

        // The fixed seed repeats the same draws in each run, so an added or removed draw changes
        // the weeks that follow.
        var random = new Random(1);
        var changes = Enumerable.Range(0, Weeks).Select(_ =>
        {
            var before = Week.CurrentLeagueIndex;
            for (var day = 0; day < 7; day++)
            {
                // Starting at -1, 0 or 1 varies the day by one level: with levels at 5, six, five
                // or four are played.
                for (var level = random.Next(-1, 2); level < levels; level++) Play(random, mistakes, seconds);
                Clock.Advance(TimeSpan.FromDays(1));
            }
            Get<WeeklyTournamentProcessor>().UpdatePopupStack();
            return Week.CurrentLeagueIndex - before;
        }).ToList();

        // Lively means a net gain over the whole time and at least one climb by exactly one league
        // in the last 13 weeks.
        var isLively = changes.Sum() > 0 && changes[(Weeks / 2)..].Contains(1);
        // The best must gain four leagues in the first 13 weeks and, net, nothing after that.
        Assert.True(isBest ? changes[..(Weeks / 2)].Sum() == 4 && changes.Sum() == 4 : isLively, $"Who plays {who} goes {string.Join(' ', changes)}.");
    }

    /// <summary>A level as long as those of the campaign. Three mistakes lose it.</summary>
    void Play(Random random, double mistakes, double seconds)
    {
        const string Level = "level";
        var (letters, made) = (random.Next(30, 66), 0);
        Signals.Fire(new LevelEnterSignal(Level));
        for (var letter = 0; letter < letters && made < AllowedMistakes; letter++)
        {
            // Draws an exponential time with the given mean: 12 seconds and a draw of 0.5 make
            // 8.32, which takes 9 ticks. 1 - NextDouble() is never 0, so the logarithm stays
            // finite.
            for (var left = -seconds * Math.Log(1 - random.NextDouble()); left > 0; left--) Get<IComboModuleCore>().Timer.Tick(1);
            // One letter can cost several mistakes, and made + 1 includes the one being reported.
            // After the third the letter is not solved and the level ends as lost.
            for (; made < AllowedMistakes && random.NextDouble() < mistakes; made++) Signals.Fire(new LevelMistakeMadeSignal(Level, 0, 0, "", made + 1, AllowedMistakes));
            if (made < AllowedMistakes) Signals.Fire(new LetterDecryptSignal(Level, "A", 0, false, LetterSource.Player, null!));
        }
        if (made < AllowedMistakes) Signals.Fire(new LevelCompletedSignal(Level, ELevelMode.Endless, 1, 1, 0, 0, 0, letters, default, IsDebug: false));
        else Signals.Fire(new LevelFailedStatusChangedSignal(Level, IsLevelFailed: true));
        Signals.Fire(new LevelSaveClearSignal(Level));
        Signals.Fire(new LevelExitSignal(IsLevelLose: made == AllowedMistakes, Level));
    }

    T Get<T>() where T : class => m_game.Container.Resolve<T>();
}
