/*
 * Runs the tutorial manager inside a whole started game, with three made-up lessons "a", "b" and
 * "c". A test fires a lesson's Occasion, waits for its panel, then finishes or leaves the active
 * stage by hand. Signals from the manager are written to m_heard, which shows the order of starts
 * and ends, while m_wanted decides whether a lesson's condition holds at that moment. Further
 * tests cover the targets that lessons point to in the scene.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Tests.Ui;

namespace Zarnock.Game.Tests.Features;

/// <summary>
/// Handle does nothing, so a stage ends only when a test calls Finish, which completes it, or
/// Leave, which gives up the whole lesson.
/// </summary>
public sealed class LessonStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager) { }
    public void Finish() => Complete();
    public void Leave() => ForceExitTutorial();
}

public sealed class LessonPanel : TutorialPanel
{
    /// <summary>
    /// Single throws unless exactly one stage is active, so reading this also checks that stages
    /// are shown one at a time.
    /// </summary>
    public LessonStage Stage => (LessonStage)m_stages.Single(stage => stage.Node.ActiveSelf);
}

sealed class LessonPanelTemplate : Template<LessonPanel>
{
    protected override Node Build(LessonPanel panel)
    {
        // Two stages, so that finishing the first leaves the lesson running. Each sits on a node
        // of its own, as the active node tells which stage is on.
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
    /// <summary>
    /// Gives the ids of the lessons in the constructor and is then asked live by their conditions,
    /// so removing an id withdraws a lesson that already waits.
    /// </summary>
    readonly HashSet<string> m_wanted = ["a", "b", "c"];
    readonly Dictionary<string, Occasion> m_occasions;

    public TutorialManagerTests()
    {
        // Nothing else in this class touches UiHost, so its static constructor is run by hand; the
        // runtime runs it once however many tests ask.
        RuntimeHelpers.RunClassConstructor(typeof(UiHost).TypeHandle);
        m_game.Until(() => m_game.IsLoaded);
        m_manager = m_game.Container.Resolve<TutorialManager>();
        m_occasions = m_wanted.ToDictionary(id => id, _ => new Occasion());
        m_game.Container.Resolve<TutorialConfig>().Tutorials.AddRange(m_occasions.Select(occasion =>
            new TutorialData(occasion.Key, new(occasion.Value, new Wanted(() => m_wanted.Contains(occasion.Key))), new TutorialVariant(PanelAssetReference.Of<LessonPanel>()))));
        m_manager.ClearTutorials();
        // Subscribed after loading, so signals sent while the game loads are not in m_heard. The
        // id is read while the signal is handled, when the manager already names the new lesson.
        m_game.Container.Signals.Subscribe<TutorialStartedSignal>(() => m_heard.Add($"{m_manager.CurrentTutorialID} starts"));
        m_game.Container.Signals.Subscribe<TutorialCompletedSignal>(() => m_heard.Add("over"));
        m_game.Container.Signals.Subscribe<AllTutorialsCompletedSignal>(() => m_heard.Add("all over"));
    }

    public void Dispose() => m_game.Dispose();

    LessonPanel WaitForLesson()
    {
        LessonPanel? panel = null;
        // Finding a panel isn't enough: it may be destroyed already, or have no active stage yet,
        // and then Stage would throw.
        m_game.Until(() => (panel = Scene.FindFirst<LessonPanel>()) is { IsDestroyed: false } && panel.m_stages.Exists(stage => stage.Node.ActiveSelf));
        return panel!;
    }

    [Fact]
    public void Lessons_wait_for_each_other_and_only_finished_ones_count()
    {
        // "a" comes twice but is heard to start once, so a repeated occasion adds no second run.
        foreach (var id in (string[])["a", "a", "b", "c"]) m_occasions[id].Come();
        var lesson = WaitForLesson();
        lesson.Stage.Finish();
        // The first Finish moves StageId to 1 within the same lesson; lesson.Stage then gives the
        // second stage.
        Assert.Equal((1, "a"), (m_manager.StageId, m_manager.CurrentTutorialID));
        // Its occasion has passed by the time that it could begin.
        m_wanted.Remove("b");
        lesson.Stage.Finish();
        Assert.Equal("c", m_manager.CurrentTutorialID);
        // The old panel is still in the scene for a while, and WaitForLesson could take it for
        // that of "c".
        m_game.Until(() => lesson.IsDestroyed);
        WaitForLesson().Stage.Leave();

        Assert.Equal(["a starts", "over", "c starts", "over", "all over"], m_heard);
        Assert.Equal((false, false), (m_manager.IsTutorialActive, m_manager.HasTutorialsToShow));
        // Both lessons were told as over, but "c" was left by force, so only "a" is saved as
        // passed.
        Assert.Equal(["a"], m_game.Container.Resolve<User>().Data.PassedTutorials);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_stage_lights_a_thing_of_the_world_and_ends_when_that_is_tapped()
    {
        m_game.UntilMenu();
        m_occasions["a"].Come();
        WaitForLesson();
        // The box reaches 50 to each side. Placed at 200, it spans 150 to 250 across, so the later
        // tap at 260 falls beside it and the one at its middle hits.
        var (camera, crate) = (new Camera(), new MeshRenderer { Mesh = new() { Bounds = new(new(-50), new(50)) } });
        new Node("Camera") { camera }.Position = new(0, 0, -500);
        var thing = new Node("Crate") { crate, new TutorialTarget { m_tutorialID = "a", m_uniqueID = "crate" }, new TutorialTarget3D { m_target = crate, m_camera = camera } };
        // The components are made by hand and need their services before the node enters the
        // scene.
        foreach (var part in thing.Components) m_game.Container.Inject(part);
        thing.Position = new(200, 300, 0);
        var (stage, view, isOver) = (new ClickTargetTutorialStage { m_uniqueID = "crate" }, m_game.Container.Resolve<TutorialTargetView>(), false);
        Scene.Active.Add(new("World") { camera.Node, thing, new Node("Stage") { stage } });
        stage.EventOnStageCompleted += () => isOver = true;
        stage.Handle(m_game.Container, m_manager);
        // The hole is not there at once after Handle, so frames are run until the fade has spawned
        // it.
        m_game.Until(() => view.m_fade.SpawnedItems.Count > 0);

        var onScreen = camera.WorldToScreen(thing.Position).AsVector2();
        Assert.True(view.m_fade.SpawnedItems[0].MaskTransform.Contains(onScreen));
        Tap(camera.WorldToScreen(new(260, 300, 0)).AsVector2());
        Assert.Equal((false, true), (isOver, view.IsShowing));
        Tap(onScreen);
        Assert.Equal((true, false), (isOver, view.IsShowing));
        // The view counts as hidden as soon as the stage ends, while its darkness is still
        // visible. HideTutorialForce cuts that short, and one step later the alpha is zero.
        Assert.NotEqual(0, view.m_fade.m_canvasGroup.Alpha);
        view.HideTutorialForce();
        m_game.Host.Step();
        Assert.Equal(0, view.m_fade.m_canvasGroup.Alpha);

        void Tap(Vector2 place)
        {
            // Press and release are both sent before the single step that lets the game handle
            // them.
            InputState.Current.Send(InputEvent.MouseDown(place));
            InputState.Current.Send(InputEvent.MouseUp(place));
            m_game.Host.Step();
        }
    }

    [Fact]
    public void When_no_waiting_lesson_is_wanted_any_more_that_is_told()
    {
        m_occasions["a"].Come();
        m_occasions["b"].Come();
        var lesson = WaitForLesson();
        // "b" still waits here. Leaving "a" makes the manager look for the next lesson, find none
        // that is wanted and tell that all are over, without a start of "b".
        m_wanted.Clear();
        lesson.Stage.Leave();
        Assert.Equal(["a starts", "over", "all over"], m_heard);
    }

    [Fact]
    public void What_a_lesson_points_to_is_found_when_a_screen_takes_the_place_of_another()
    {
        TutorialTarget[] targets = [new() { m_tutorialID = "a", m_uniqueID = "score" }, new() { m_tutorialID = "a", m_uniqueID = "score" }];
        foreach (var target in targets)
        {
            m_game.Container.Inject(target);
            Scene.Active.Add(new("Screen") { target });
        }
        // Both targets have the same two ids, and the one added first is given. After it is
        // destroyed and a step has run, the other takes its place, and at last there is none.
        Assert.Same(targets[0], m_manager.GetTutorialTarget("a", "score"));
        targets[0].Node.Destroy();
        m_game.Host.Step();
        Assert.Same(targets[1], m_manager.GetTutorialTarget("a", "score"));
        targets[1].Node.Destroy();
        m_game.Host.Step();
        Assert.Null(m_manager.GetTutorialTarget("a", "score"));
    }

    [Fact]
    public void A_lesson_that_was_taken_away_on_its_way_can_begin_again_at_once()
    {
        m_occasions["a"].Come();
        // One step lets the lesson begin without waiting for its panel, so it is hidden on its
        // way. Were "a" still held to be running, the second occasion would be lost and
        // WaitForLesson would find nothing.
        m_game.Host.Step();
        m_manager.HideCurrentTutorial();
        m_occasions["a"].Come();
        WaitForLesson();
        Assert.Equal("a", m_manager.CurrentTutorialID);
    }
}
