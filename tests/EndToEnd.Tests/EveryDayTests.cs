/*
 * Plays 730 days in a row, from 1 January 2026 to 31 December 2027, and checks that each brings
 * ten quotes that count as new and tasks which those quotes complete. The test first loads the
 * quotes through FetchQuotes, then moves the clock to each day, draws quotes from FindQuotes and
 * passes them to Solve, which fires the signals of a solved level without playing it. The position
 * in the campaign is shared state: FindQuotes moves it on, and each day goes on where the last one
 * stopped.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What each day has for somebody who has solved the whole campaign, and leaves no quote for tomorrow.</summary>
public sealed class EveryDayTests() : DatedGameTests(PlayedGame.AllFeatures)
{
    /// <summary>So many take a quarter of an hour.</summary>
    const int Quotes = 10;

    /// <summary>A quote that was solved fewer days ago is no quote.</summary>
    const int DaysToForget = 50;

    /// <summary>
    /// Noon in UTC, as the default offset is zero, so the date is the same wherever the test runs.
    /// </summary>
    static IEnumerable<DateTimeOffset> Days => Enumerable.Range(0, 2 * 365).Select(static day => new DateTimeOffset(2026, 1, 1, 12, 0, 0, default).AddDays(day));

    /// <summary>
    /// Looked up at each use instead of being kept, so that code after a Restart asks the container
    /// again.
    /// </summary>
    EndlessStorageModel Campaign => Get<EndlessStorageModel>();

    [Fact]
    public void Each_day_of_two_years_has_a_quarter_of_an_hour_of_quotes_which_are_enough_for_its_tasks()
    {
        Start(month: 1, day: 1, solved: 100);
        Played.BecomeSeasoned();
        SetSolved(Get<EndlessLevelsCountProvider>().GetMaxLevelsCount());
        // Takes the index that SetSolved has just left, so it has to come after it, and is saved
        // before the restart.
        Campaign.Data.LevelsData.LevelsAtFarewell = Campaign.Data.CurrentLevelIndex.Value;
        Campaign.Save();
        Restart();
        // Everything is there before the first day: a frame between two of them would write down all that has happened.
        Played.Host.Run(FetchQuotes);

        var (tasks, solved) = (Get<IDailyTaskModule>(), new Dictionary<string, DateTime>());
        foreach (var day in Days)
        {
            Clock.UtcNow = day;
            tasks.TryGenerateNextTasks();
            var (count, tiers) = (0, new List<int>());
            tasks.GetCurrentTasks();
            foreach (var (mode, quote) in FindQuotes(day.Date).Take(Quotes))
            {
                // A quote solved on 1 January is still a repeat on 20 February, 50 days later, and
                // counts again from 21 February.
                if (!solved.TryGetValue(quote.LevelTextOriginal, out var before) || (day.Date - before).Days > DaysToForget) count++;
                solved[quote.LevelTextOriginal] = day.Date;
                Solve(mode, quote);
                // Notes how many new quotes it took to reach a tier, so it must be read after
                // Solve and before the next tasks are generated.
                if (tasks.NeedIncreaseTier) tiers.Add(count);
                tasks.TryGenerateNextTasks();
                tasks.GetCurrentTasks();
            }
            Assert.True(count == Quotes, $"{day:d MMMM yyyy} has only {count} quotes.");
            // The first tier has to be reached with the very first quote, and the tenth must leave
            // nothing open.
            Assert.True(tiers is [1, ..] && tasks.IsDailyCompleted,
                $"On {day:d MMMM yyyy} the tasks ask for too much: {string.Join(", ", tasks.GetCurrentTasks().Select(static task => task.GetDescription()))}.");
        }
    }

    async Task FetchQuotes()
    {
        foreach (var month in Days.Select(static day => day.Date.ToFileKey()).Distinct()) await Get<MonthlyRemoteLevelsLoader>().RequestBundle(month, "auto");

        var (campaign, first) = (Get<EndlessRemoteLevelsLoader>(), Campaign.Data.CurrentLevelPointer.Value);
        // Loads 7300 levels ahead, one bundle per step. A day takes nine from the campaign, as its
        // first quote is the monthly one, so 6570 are used.
        for (var level = first; level < first + Days.Count() * Quotes; level += campaign.GetLevelsCountPerBundle())
        {
            Campaign.Data.CurrentLevelPointer.Value = level;
            await campaign.TryLoadBundle("auto");
        }
        // The pointer was moved just to choose the bundles. Left at the end, it would make
        // FindQuotes begin behind the loaded levels.
        Campaign.Data.CurrentLevelPointer.Value = first;
    }

    /// <summary>That of the day, and then those of the campaign.</summary>
    IEnumerable<(ELevelMode Mode, LevelVariant Quote)> FindQuotes(DateTime day)
    {
        yield return (ELevelMode.MonthlyEvent, Get<MonthlyLevelBundleProvider>().GetBundle(day.ToFileKey())!.Levels[day.Day - 1].GetCurrentLevelVariant()!);
        while (Get<EndlessRemoteLevelsLoader>().GetLevelData() is { } level)
        {
            // Moves on before the yield, because Take does not resume the iterator after the tenth
            // quote. Moved afterwards, the last quote of a day would come again on the next.
            Campaign.Data.CurrentLevelIndex.Value = ++Campaign.Data.CurrentLevelPointer.Value;
            yield return (ELevelMode.Endless, level.LevelVariant);
        }
    }

    /// <summary>Tells the game of everything that solving a quote brings about, and of a hint. While a book is open, one of its chapters is finished, too.</summary>
    void Solve(ELevelMode mode, LevelVariant quote)
    {
        var signals = Get<SignalBus>();
        quote.ParseLevel();
        // Pairs each word with its mask by position. A word with two hidden letters fires two
        // letter signals and one word signal, and a word shown in full fires none.
        foreach (var (word, mask) in quote.CurrentTextOriginal.Split(' ').Zip(quote.CurrentTextEncrypted.Split(' ')))
        {
            foreach (var (letter, shown) in word.Zip(mask))
                if (shown == LevelVariant.EncryptedSymbol) signals.Fire(new LetterDecryptSignal(quote.Id, $"{letter}", 10, false, LetterSource.Player, null!));
            if (mask.Contains(LevelVariant.EncryptedSymbol)) signals.Fire(new WordOpenSignal(word.Trim('.', ',', '?', '!'), quote.Id, null!));
        }
        if (quote.GetTagDataList().Exists(static tag => tag.Tag == LevelTags.Lock)) signals.Fire(new LockerUnlockedSignal(quote.Id, null!));
        signals.Fire(new BoosterUsedSignal(quote.Id));
        Win(mode);
        if (mode == ELevelMode.Endless && Running.Exists(static run => !run.IsEventExpired())) signals.Fire(new EventCurrencyCollectedSignal(3));
        // Without a running thematic event the quote ends here. With one, the same quote is
        // reported as won a second time, in that mode.
        if (!Running.Exists(run => Get<EventsModuleDataProvider>().GetEventCategory(run.EventName) == EEventCategory.Thematic && !run.IsEventExpired())) return;
        Win(ELevelMode.ThematicEvent);
        signals.Fire(new CompleteThematicsEventChapterSignal());

        void Win(ELevelMode mode) => signals.Fire(new LevelCompletedSignal(quote.Id, mode, 100, 1, 0, 0, 0, 20, quote.CurrentCodeType, false));
    }
}
