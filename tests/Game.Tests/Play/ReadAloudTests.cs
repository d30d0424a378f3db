using System.Runtime.CompilerServices;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;
using Zarnock.Player;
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
        MissingAndSomeGivenLetters,
        /// <summary>What is covered at first comes last, and whole.</summary>
        CoveredWordsLast,
    }

    readonly List<string> m_lost = [];
    LevelHost m_host = NewHost();

    public void Dispose() => m_host.Dispose();

    /// <summary>Only where something opens or counts by itself does it matter when a letter comes, and only where words are covered, which are left out.</summary>
    [Theory, InlineData(15), InlineData(1)]
    public void Every_saying_is_won_without_a_mistake_or_a_hint(int lettersPerSecond)
    {
        var content = Path.Combine(Path.GetDirectoryName(ThisFile())!, "../../../content");
        var count = 0;
        foreach (var (file, plan) in Baker.All.SelectMany(baker => baker.FindSayings(baker.Find(content))))
        {
            var campaign = new Campaign(file, evenPlan: plan);
            foreach (var (level, variant) in campaign.Levels.Zip(LevelBaker.MakeLevels(campaign)))
            {
                // Those with cards have a screen of their own.
                if (level.Saying.TagsOf(LevelTags.Cards).Length > 0) continue;
                count++;
                var (isCovered, isHeldUp) = (Has(level, LevelTags.Plate, LevelTags.Curtain), Has(level, LevelTags.Plate, LevelTags.Curtain, LevelTags.Lock, LevelTags.Bomb));
                Habit[] habits = lettersPerSecond == 1 ? isHeldUp ? [(Habit)(count % 2)] : []
                    : isCovered ? Enum.GetValues<Habit>()
                    : isHeldUp || count % 3 == 0 ? [Habit.AllOfIt, Habit.MissingLetters] : [Habit.AllOfIt];
                // A slow computer gets many letters at once.
                foreach (var habit in habits) PlayLevel(level, variant, habit, lettersPerSecond, framesPerSecond: isHeldUp && lettersPerSecond > 1 ? 15 : 2);
            }
        }
        Assert.Empty(m_lost);
    }

    static bool Has(Campaign.Level level, params string[] tags) => level.Stages.Any(stage => stage.Saying.Tags.Any(tag => tags.Contains(tag.Tag)));

    static LevelHost NewHost()
    {
        var host = new LevelHost();
        // Mixing sounds and writing files would take longer than all the rest.
        host.Container.Resolve<IAudioManager>().IsSoundActive = host.Container.Resolve<ISaveService>().IsSaveAllowed.Value = false;
        host.Container.Resolve<WordCurtainConfig>().RemoteData.IsEnabled = true;
        return host;
    }

    void PlayLevel(Campaign.Level level, LevelVariant variant, Habit habit, int lettersPerSecond, int framesPerSecond)
    {
        m_host.Container.Resolve<SaveLevelsController>().RemoveLevelData(variant.Id);
        variant.CurrentSubLevelIndex = 0;
        foreach (var (index, stage) in level.Stages.Index())
        {
            if (index > 0)
            {
                m_host.Save.CompleteStage();
                m_host.Leave();
            }
            m_host.Open(new EndlessLevelData { LevelVariant = variant });
            // This starts the bombs, and explains nothing.
            m_host.Present(ELevelPreviewTrigger.ChangeFieldSize);
            var (text, hints) = (stage.Saying.Text, m_host.Screen.Hints.GetCurrentHintCount());
            Play(text, habit, typed => m_host.Game.Type(typed, lettersPerSecond, framesPerSecond));
            if (m_host.Field.IsFieldCompleted() && (m_host.Screen.Counter.UsedCount, m_host.Screen.Hints.GetCurrentHintCount()) == (0, hints)) continue;

            m_lost.Add($"{habit} of \"{stage.Saying.Written}\": {m_host.Letters}, {m_host.Screen.Counter.UsedCount} mistakes");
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
        type(habit switch
        {
            Habit.MissingLetters => Those(static (_, cell) => !cell.IsCompleted()),
            Habit.MissingAndSomeGivenLetters => Those(static (place, cell) => !cell.IsCompleted() || place % 3 == 0),
            Habit.CoveredWordsLast => Those(static (_, cell) => !cell.Word.HasLocker()),
            _ => text,
        });
        WaitForCurtains();
        while (habit == Habit.CoveredWordsLast && cells.FirstOrDefault(cell => cell.Value.IsSelectable()) is { Value: { } open })
        {
            type(text[cells.First(cell => cell.Value == open.Word.Cells[0]).Key..].Split(' ')[0]);
            if (!open.IsCompleted()) return;
            WaitForCurtains();
        }

        string Those(Func<int, CellController, bool> areTyped) => string.Concat(cells.Where(cell => areTyped(cell.Key, cell.Value)).Select(cell => text[cell.Key]));
    }

    void WaitForCurtains()
    {
        for (var step = 0; step < 30 && !m_host.Field.IsFieldCompleted(); step++) m_host.Game.Step(0.1);
    }

    static string ThisFile([CallerFilePath] string path = "") => path;
}
