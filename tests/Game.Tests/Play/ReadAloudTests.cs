/*
 * Types sayings into real levels and demands that the boards are completed without a mistake.
 * Sayings bakes the levels from the content folder, WaysOf names the habits and speeds that suit a
 * level, PlayLevel goes through its stages, and Play picks the letters to type. Levels that fail
 * are gathered in m_lost, so that one run names them all, and the tests over many sayings check
 * that list at their end. They use m_host for level after level; PlayLevel replaces it after a
 * failed one.
 */
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Save;
using Zarnock.Player;
using Zarnock.Testing;
using Zarnock.Tools.Content;

namespace Zarnock.Game.Tests.Play;

/// <summary>Whoever recognises a saying types it as it is spoken. The letters come from its text, as from the player's mind, and not from the board.</summary>
public sealed class ReadAloudTests : IDisposable
{
    /// <summary>What a player types of a saying.</summary>
    enum Habit
    {
        AllOfIt,
        MissingLetters,
        /// <summary>
        /// The given ones are those at every third place of the text.
        /// </summary>
        MissingAndSomeGivenLetters,
        /// <summary>What is covered at first comes last, and whole.</summary>
        CoveredWordsLast,
    }

    readonly List<string> m_lost = [];
    /// <summary>
    /// Not readonly, as PlayLevel puts a new host here; it has to dispose the old one first.
    /// </summary>
    LevelHost m_host = NewHost();

    public void Dispose() => m_host.Dispose();

    /// <summary>Every tenth, each in one of the ways in which all of them are typed below.</summary>
    [Fact]
    public void Whoever_types_a_saying_as_it_is_spoken_wins_without_a_mistake_or_a_hint()
    {
        foreach (var (index, (level, variant)) in Sayings().Index())
        {
            if (index % 10 != 0) continue;
            var ways = WaysOf(level).ToList();
            // index / 10 counts the chosen levels, so that they take turns: with two ways, level 0
            // gets the first, level 10 the second and level 20 the first again.
            var (habit, lettersPerSecond) = ways[index / 10 % ways.Count];
            PlayLevel(level, variant, habit, lettersPerSecond);
        }
        Assert.Empty(m_lost);
    }

    /// <summary>They look where the cursor is, and type that word to its end.</summary>
    [Fact]
    public void So_does_whoever_chooses_cells_and_takes_hints_on_the_way()
    {
        var random = new RandomSource(1);
        var covered = Sayings().Where(static found => Has(found.Level, LevelTags.Plate, LevelTags.Curtain, LevelTags.Lock) && !Has(found.Level, LevelTags.Bomb));
        // The index counts the covered levels only: this takes the 1st, the 13th, the 25th and so
        // on, eight at most.
        foreach (var (level, variant) in covered.Where(static (_, index) => index % 12 == 0).Take(8))
        {
            m_host.Container.Resolve<SaveLevelsController>().RemoveLevelData(variant.Id);
            m_host.Open(new EndlessLevelData { LevelVariant = variant });
            m_host.Screen.Hints.SetHintsCount(99);
            m_host.Screen.Hints.ActivateHint((EHintType)random.Range(0, 3));
            var text = level.Saying.Text;
            // Spaces have no cell, so they are passed over: in "La nuit" the third cell belongs to
            // place 3 and not 2.
            var places = m_host.Cells.Zip(Enumerable.Range(0, text.Length).Where(place => text[place] != ' ')).ToDictionary();
            for (var word = 0; word < 200 && !m_host.Field.IsFieldCompleted(); word++)
            {
                m_host.Wait(0.3);
                var free = m_host.Cells.FindAll(static cell => cell.IsSelectable());
                // Everything may still be covered; the next round waits again and looks anew.
                if (free.Count == 0) continue;
                var cell = m_host.Field.PrimarySelectedCell!;
                if (random.Range(0, 3) == 0) (cell = free[random.Range(0, free.Count)]).OnCellClick();
                if (random.Range(0, 3) == 0)
                {
                    m_host.Screen.Hints.Node.FindBelow<BaseHintBehaviour>()!.m_openButton.m_targetButton.Click();
                    cell.m_hintSelectorController.m_hintButton.Click();
                    m_host.Step();
                }
                // From the cell to the end of its word: place 4 of "La nuit" gives uit.
                m_host.Game.Type(text[places[cell]..].Split(' ')[0], lettersPerSecond: 10);
            }
            if (!m_host.Field.IsFieldCompleted() || m_host.Screen.Counter.UsedCount > 0) m_lost.Add($"\"{level.Saying.Written}\": {m_host.Letters}");
            m_host.LeaveForGood();
        }
        Assert.Empty(m_lost);
    }

    /// <summary>
    /// Each # in the mask hides a letter. The third case types only the hidden ones: e of The, e
    /// and c of election, e of ended and i of quick make eecei. In the first, plain a and c are
    /// typed where à and ç are given.
    /// </summary>
    [Theory]
    [InlineData("An accent by a key of its own", "Là, ça dort. Le chat", "Là, ça d#rt. Le #h#t", "La, ca dort. Le chat")]
    [InlineData("A letter without a number, being hidden nowhere", "La nuit", "<ciphers set=[10-59]></ciphers>La n##t", "La nuit")]
    [InlineData("The second E, being covered", "The election ended quick", "<curtain t=code v=[1-i]></curtain>Th# el##tion end#d qu#ck", "eecei")]
    public void Typing_what_stands_there_costs_no_mistake(string why, string text, string mask, string typed)
    {
        m_host.Open(new EndlessLevelData
        {
            LevelVariant = new() { Id = why, KeyboardLanguage = SystemLanguage.French, LevelTextOriginal = text, LevelTextEncrypted = mask },
        });
        m_host.Game.Type(typed, lettersPerSecond: 5);
        WaitForCurtains();
        Assert.Equal((text.Replace(" ", "").ToLowerInvariant(), 0), (m_host.Letters.ToLowerInvariant(), m_host.Screen.Counter.UsedCount));
    }

    /// <summary>Too long for every day: the project's README says how to run it.</summary>
    [Fact(Explicit = true)]
    public void So_does_whoever_types_any_of_them_in_any_way()
    {
        foreach (var (level, variant) in Sayings())
            foreach (var (habit, lettersPerSecond) in WaysOf(level)) PlayLevel(level, variant, habit, lettersPerSecond);
        Assert.Empty(m_lost);
    }

    /// <summary>Those with cards have a screen of their own.</summary>
    static IEnumerable<(Campaign.Level Level, LevelVariant Variant)> Sayings()
    {
        var content = SourceFile.Beside("../../../content");
        // Zip pairs by position, so MakeLevels must give one variant for each level, in the same
        // order.
        return Baker.All.SelectMany(baker => baker.FindSayings(baker.Find(content)))
            .Select(static found => new Campaign(found.File, evenPlan: found.Plan))
            .SelectMany(static campaign => campaign.Levels.Zip(LevelBaker.MakeLevels(campaign)))
            .Where(static found => found.First.Saying.TagsOf(LevelTags.Cards).Length == 0);
    }

    /// <summary>Only where something opens or counts by itself does it matter when a letter comes, and only where words are covered, which are left out.</summary>
    static IEnumerable<(Habit Habit, int LettersPerSecond)> WaysOf(Campaign.Level level)
    {
        // A level with a plate or a curtain has 4 habits at 2 speeds, so 8 ways; one with only a
        // lock or a bomb has 4, and a plain one 2.
        var habits = Has(level, LevelTags.Plate, LevelTags.Curtain) ? Enum.GetValues<Habit>() : [Habit.AllOfIt, Habit.MissingLetters];
        int[] speeds = IsHeldUp(level) ? [15, 1] : [15];
        return speeds.SelectMany(speed => habits.Select(habit => (habit, speed)));
    }

    static bool IsHeldUp(Campaign.Level level) => Has(level, LevelTags.Plate, LevelTags.Curtain, LevelTags.Lock, LevelTags.Bomb);

    /// <summary>
    /// One of the tags in any stage is enough, so a curtain in a later stage counts for the whole
    /// level.
    /// </summary>
    static bool Has(Campaign.Level level, params string[] tags) => level.Stages.Any(stage => stage.Saying.Tags.Any(tag => tags.Contains(tag.Tag)));

    static LevelHost NewHost()
    {
        var host = new LevelHost();
        // Mixing sounds and writing files would take longer than all the rest.
        host.Container.Resolve<IAudioManager>().IsSoundActive = host.Container.Resolve<ISaveService>().IsSaveAllowed.Value = false;
        host.Container.Resolve<WordCurtainConfig>().RemoteData.IsEnabled = true;
        return host;
    }

    void PlayLevel(Campaign.Level level, LevelVariant variant, Habit habit, int lettersPerSecond)
    {
        // A slow computer gets many letters at once.
        var framesPerSecond = lettersPerSecond > 1 && IsHeldUp(level) ? 15 : 2;
        // The same variant may be played again in another way, so its save and its stage must both
        // go back to the start.
        m_host.Container.Resolve<SaveLevelsController>().RemoveLevelData(variant.Id);
        variant.CurrentSubLevelIndex = 0;
        foreach (var (index, stage) in level.Stages.Index())
        {
            if (index > 0)
            {
                // Tells the save that the stage is done, so that opening the same variant again
                // leads to the next one.
                m_host.Save.CompleteStage();
                m_host.Leave();
            }
            m_host.Open(new EndlessLevelData { LevelVariant = variant });
            // This starts the bombs, and explains nothing.
            m_host.Present(ELevelPreviewTrigger.ChangeFieldSize);
            var (text, hints) = (stage.Saying.Text, m_host.Screen.Hints.GetCurrentHintCount());
            // At 15 letters a second, 15 frames take one letter each and 2 frames seven or eight.
            Play(text, habit, typed => m_host.Game.Type(typed, lettersPerSecond, framesPerSecond));
            if (m_host.Field.IsFieldCompleted() && (m_host.Screen.Counter.UsedCount, m_host.Screen.Hints.GetCurrentHintCount()) == (0, hints)) continue;

            m_lost.Add($"{habit}, {lettersPerSecond} a second, of \"{stage.Saying.Written}\": {m_host.Letters}, {m_host.Screen.Counter.UsedCount} mistakes");
            // A lost level has popups.
            m_host.Dispose();
            m_host = NewHost();
            return;
        }
        m_host.Leave();
    }

    void Play(string text, Habit habit, Action<string> type)
    {
        var cells = Enumerable.Range(0, text.Length).Where(place => text[place] != ' ').Zip(m_host.Cells).ToDictionary();
        // Which letters are missing or covered is settled here, before the first is typed; what
        // opens meanwhile changes nothing.
        type(habit switch
        {
            Habit.MissingLetters => Those(static (_, cell) => !cell.IsCompleted()),
            Habit.MissingAndSomeGivenLetters => Those(static (place, cell) => !cell.IsCompleted() || place % 3 == 0),
            Habit.CoveredWordsLast => Those(static (_, cell) => !cell.Word.HasLocker()),
            _ => text,
        });
        WaitForCurtains();
        // The cursor shows which word is next.
        while (habit == Habit.CoveredWordsLast && m_host.Field.PrimarySelectedCell is { } open && open.IsSelectable())
        {
            type(text[cells.First(cell => cell.Value == open.Word.Cells[0]).Key..].Split(' ')[0]);
            // The word was typed and its cell is still open: to go on could repeat this for ever.
            // PlayLevel then finds the board incomplete.
            if (!open.IsCompleted()) return;
            WaitForCurtains();
        }

        string Those(Func<int, CellController, bool> areTyped) => string.Concat(cells.Where(cell => areTyped(cell.Key, cell.Value)).Select(cell => text[cell.Key]));
    }

    void WaitForCurtains()
    {
        // At most 30 steps of 0.1, 3 seconds in all, and none if the board is complete.
        for (var step = 0; step < 30 && !m_host.Field.IsFieldCompleted(); step++) m_host.Game.Step(0.1);
    }
}
