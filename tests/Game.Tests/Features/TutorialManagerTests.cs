using System.Runtime.CompilerServices;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Tests.Ui;

namespace Zarnock.Game.Tests.Features;

public sealed class LessonStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager) { }
    public void Finish() => Complete();
    public void Leave() => ForceExitTutorial();
}

public sealed class LessonPanel : TutorialPanel
{
    public LessonStage Stage => (LessonStage)m_stages.Single(stage => stage.Node.ActiveSelf);
}

sealed class LessonPanelTemplate : Template<LessonPanel>
{
    protected override Node Build(LessonPanel panel)
    {
        panel.m_stages = [new LessonStage(), new LessonStage()];
        return new("Lesson") { panel, new Node("1") { panel.m_stages[0] }, new Node("2") { panel.m_stages[1] } };
    }
}

public sealed class TutorialManagerTests : IDisposable
{
    sealed class Occasion : TutorialEventTracker
    {
        public override void Initialize() { }
        public override void DeInitialize() { }
        public void Come() => OnTutorialTracked();
    }

    sealed class Wanted(Func<bool> isWanted) : TutorialCondition
    {
        public override bool IsConditionHandled => isWanted();
    }

    readonly StartedGame m_game = new();
    readonly TutorialManager m_manager;
    readonly List<string> m_heard = [];
    readonly HashSet<string> m_wanted = ["a", "b", "c"];
    readonly Dictionary<string, Occasion> m_occasions;

    public TutorialManagerTests()
    {
        RuntimeHelpers.RunClassConstructor(typeof(UiHost).TypeHandle);
        m_game.Until(() => m_game.IsLoaded);
        m_manager = m_game.Container.Resolve<TutorialManager>();
        m_occasions = m_wanted.ToDictionary(id => id, _ => new Occasion());
        m_game.Container.Resolve<TutorialConfig>().Tutorials.AddRange(m_occasions.Select(occasion =>
            new TutorialData(occasion.Key, new(occasion.Value, new Wanted(() => m_wanted.Contains(occasion.Key))), new TutorialVariant(PanelAssetReference.Of<LessonPanel>()))));
        m_manager.ClearTutorials();
        m_game.Container.Signals.Subscribe<TutorialStartedSignal>(() => m_heard.Add($"{m_manager.CurrentTutorialID} starts"));
        m_game.Container.Signals.Subscribe<TutorialCompletedSignal>(() => m_heard.Add("over"));
        m_game.Container.Signals.Subscribe<AllTutorialsCompletedSignal>(() => m_heard.Add("all over"));
    }

    public void Dispose() => m_game.Dispose();

    LessonPanel WaitForLesson()
    {
        LessonPanel? panel = null;
        m_game.Until(() => (panel = Scene.FindFirst<LessonPanel>()) is { IsDestroyed: false } && panel.m_stages.Exists(stage => stage.Node.ActiveSelf));
        return panel!;
    }

    [Fact]
    public void Lessons_wait_for_each_other_and_only_finished_ones_count()
    {
        foreach (var id in (string[])["a", "a", "b", "c"]) m_occasions[id].Come();
        var lesson = WaitForLesson();
        lesson.Stage.Finish();
        Assert.Equal((1, "a"), (m_manager.StageId, m_manager.CurrentTutorialID));
        // Its occasion has passed by the time that it could begin.
        m_wanted.Remove("b");
        lesson.Stage.Finish();
        Assert.Equal("c", m_manager.CurrentTutorialID);
        m_game.Until(() => lesson.IsDestroyed);
        WaitForLesson().Stage.Leave();

        Assert.Equal(["a starts", "over", "c starts", "over", "all over"], m_heard);
        Assert.Equal((false, false), (m_manager.IsTutorialActive, m_manager.HasTutorialsToShow));
        Assert.Equal(["a"], m_game.Container.Resolve<User>().Data.PassedTutorials);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void When_no_waiting_lesson_is_wanted_any_more_that_is_told()
    {
        m_occasions["a"].Come();
        m_occasions["b"].Come();
        var lesson = WaitForLesson();
        m_wanted.Clear();
        lesson.Stage.Leave();
        Assert.Equal(["a starts", "over", "all over"], m_heard);
    }
}
