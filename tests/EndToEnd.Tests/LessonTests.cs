using Zarnock.Engine.Input;
using Zarnock.Game.Events.Regatta;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Screens;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The lessons on the board, as a player meets them.</summary>
public sealed class LessonTests : IDisposable
{
    const string Given = "tea";

    readonly TestFolder m_folder = new();

    public static TheoryData<string, string, int, int, bool> Mechanics => [..
        from lesson in ((string Id, string Text, int Answers, int Letters)[])
        [
            (LevelLessons.Lock, "<lock set=[12-1]></lock>The kettle sings", 1, 0),
            (LevelLessons.DoubleLock, "<lock set=[13-2]></lock>The kettle sings", 1, 0),
            (LevelLessons.Plate, "The kettle <block n=2>sings</block>", 2, 0),
            (LevelLessons.Stickers, "The kettle s<hs>i</hs>ngs <hs>low</hs>", 1, 0),
            (LevelLessons.Blots, "<blots n=2></blots>The kettle sings along", 3, 1),
            (LevelLessons.HiddenNumbers, "<hide n=1></hide>The kettle sings", 1, 0),
            (LevelLessons.LongWord, "Etta sings along", 1, 0),
            (LevelLessons.Bombs, "<bomb set=[12-4][13-5]></bomb>The kettle sings", 4, 1),
        ]
        from usesKeys in (bool[])[false, true]
        select (lesson.Id, lesson.Text, lesson.Answers, lesson.Letters, usesKeys)];

    public void Dispose() => m_folder.Dispose();

    [Theory, MemberData(nameof(Mechanics))]
    public void A_mechanic_is_explained_once_and_the_level_can_be_won_after_it(string lesson, string text, int answers, int letters, bool usesKeys)
    {
        using var game = AtLevel(5, lesson);
        game.UsesKeys = usesKeys;
        var said = new List<string>();
        game.Answering += said.Add;

        Open(game, text);
        var found = game.Field.GetOpenCharactersCount();
        game.FollowLessons();

        Assert.InRange(said.Count, answers - 1, answers);
        Assert.DoesNotContain(said, words => words == "" || words.StartsWith("lesson.", StringComparison.Ordinal));
        Assert.Equal((found + letters, 0), (game.Field.GetOpenCharactersCount(), PlayedGame.Find<FieldCounterController>()!.UsedCount));

        Open(game, text);
        game.Wait(1);
        Assert.Equal("level", game.ScreenName);
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Lessons_that_are_due_at_once_follow_each_other_and_none_waits_for_a_locked_cell()
    {
        using var game = AtLevel(5, LevelLessons.Lock, LevelLessons.Plate, LevelLessons.Stickers);
        var given = new List<string>();
        game.Container.Signals.Subscribe<TutorialStartedSignal>(() => given.Add(game.Container.Resolve<TutorialManager>().CurrentTutorialID));

        Open(game, "<lock set=[17-1]></lock>The <block n=2>kind</block> kettle s<hs>i</hs>ngs");
        game.FollowLessons();

        Assert.Equal([LevelLessons.Lock, LevelLessons.Plate, LevelLessons.Stickers], given);
        game.WaitForScreen("level");
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(1, false, 4)]
    [InlineData(2, true, 4)]
    [InlineData(3, false, 1)]
    public void The_first_lesson_goes_on_after_the_game_was_killed_in_it(int answersBefore, bool usesKeys, int answersAfter)
    {
        using (var killed = AtFirstLesson())
        {
            for (var answers = 0; answers < answersBefore; killed.Wait(0.5))
                if (killed.FollowLesson()) answers++;
        }

        using var game = AtFirstLesson();
        game.UsesKeys = usesKeys;
        var said = new List<string>();
        game.Answering += said.Add;
        game.FollowLessons();

        Assert.Equal(answersAfter, said.Count);
        game.WaitForScreen("level");
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(2, LevelLessons.Mistakes, 1)]
    [InlineData(3, LevelLessons.SameNumbers, 2)]
    public void Without_a_guided_start_the_next_levels_light_what_is_new(int number, string lesson, int lights)
    {
        using var game = AtLessonOf(number, lesson);
        var lit = 0;
        game.Answering += _ => lit = PlayedGame.Find<TutorialFadeWidget>()!.SpawnedItems.Count(static hole => hole.IsActive);
        game.FollowLessons();

        Assert.InRange(lit, lights, 5);
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Escape_reads_on_and_neither_skips_a_guided_step_nor_leaves_the_level()
    {
        using var game = AtFirstLesson();
        var manager = game.Container.Resolve<TutorialManager>();
        var stages = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            game.Wait(1);
            stages.Add(manager.StageId);
            game.Press(Key.Escape);
        }

        Assert.True(stages[0] < stages[1] && stages[1] == stages[2], string.Join(' ', stages));
        Assert.NotNull(PlayedGame.Find<EndlessGamePanel>());
    }

    [Fact]
    public void Blots_that_a_last_letter_moves_under_their_lesson_are_lit_where_they_are_now()
    {
        using var game = AtLevel(5, LevelLessons.Blots);
        Open(game, "<blots n=1></blots>The kettle sings along");
        game.WaitUntil(() => game.IsInLesson, "for the lesson");
        game.Wait(1);

        game.Container.Signals.TryFire(new LevelEndMoveSignal(game.Field.LevelId, IsMistake: false, IsHint: false));
        game.WaitUntil(() => !game.FollowLesson() && !game.IsInLesson, "for the end of the lesson");

        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_lesson_that_is_taken_away_gives_back_the_keys_the_cells_and_the_settings()
    {
        using var game = AtLevel(5, LevelLessons.Blots);
        Open(game, "<blots n=2></blots>The kettle sings along");
        game.WaitUntil(() => !game.FollowLesson() && PlayedGame.Find<SelectDynamicCipherBlockerButtonKeyState>() is not null, "for the key");

        game.Container.Resolve<TutorialCompleter>().CompleteTutorials();
        game.Wait(0.5);
        // Neither will those explain anything who keep their lessons by themselves.
        var locks = game.Container.Resolve<GameStorageModel>().Data;
        Assert.True(locks.IsOnceBlockerTutorialCompleted && locks.IsTwiceBlockerTutorialCompleted);
        Assert.True(game.Container.Resolve<RegattaDataModel>().Data.IsInfoPanelShowed);

        Assert.All(game.Field.GetCellControllers(), cell => Assert.True(cell.m_button.IsInteractable));
        Assert.True(game.Field.ScrollRect.IsVertical && PlayedGame.Find<EndlessGamePanel>()!.Node.FindBelow<SettingsButtonWidget>()!.Interactable);
        var selected = game.Field.PrimarySelectedCell;
        game.Press(Key.RightArrow);
        Assert.NotSame(selected, game.Field.PrimarySelectedCell);
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_lesson_ends_with_the_level_that_is_left_and_comes_again()
    {
        using var game = AtFirstLesson();
        // On its way, and in the midst of it.
        for (var seconds = 0; seconds < 2; seconds++)
        {
            game.Wait(seconds);
            game.Host.Run(() => game.Container.Resolve<ILevelExitProcessor>().ExitLevel());
            game.WaitUntil(() => game.ScreenName == "menu", "for the menu");
            Assert.False(game.Container.Resolve<TutorialProgressProvider>().IsAnyTutorialActive());
            game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
            game.WaitUntil(() => game.IsInLesson, "for the lesson");
        }
        game.FollowLessons();
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_lesson_about_the_end_of_a_long_quote_leads_back_to_where_the_next_letter_goes()
    {
        using var game = AtLevel(5, LevelLessons.Plate);
        var seen = new List<bool>();
        game.Answering += _ => seen.Add(game.Field.PrimarySelectedCell!.IsCellFullyVisibleOnCell());
        Open(game, $"{string.Concat(Enumerable.Repeat("The kettle sings along. ", 12))}The kettle <block n=2>sings</block>");
        game.FollowLessons();
        game.Wait(1);
        Assert.Contains(false, seen);
        Assert.True(game.Field.PrimarySelectedCell!.IsCellFullyVisibleOnCell());
    }

    PlayedGame AtFirstLesson() => AtLessonOf(1, LevelLessons.FirstLevel);

    PlayedGame AtLessonOf(int level, string lesson)
    {
        var game = new PlayedGame(m_folder.Path, lessons: [lesson]);
        game.WaitForMenu();
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = level - 1;
        game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        game.WaitUntil(() => game.IsInLesson, "for the lesson");
        return game;
    }

    PlayedGame AtLevel(int number, params string[] lessons)
    {
        var game = new PlayedGame(m_folder.Path, lessons: lessons);
        game.WaitForMenu();
        game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = number - 1;
        game.StartLevel();
        return game;
    }

    static void Open(PlayedGame game, string text)
    {
        var isEntered = false;
        game.Container.Signals.Subscribe<LevelEnterSignal>(() => isEntered = true);
        PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level(text, Given));
        game.WaitUntil(() => isEntered, "for the level");
    }
}
