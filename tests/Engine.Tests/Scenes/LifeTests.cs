/*
 * Checks which calls components get, and in what order, as nodes are added, switched, destroyed
 * and replaced with their scenes, and how nodes are found. The tests fill nodes with Recorder
 * components, which write their calls into m_calls. A frame runs with m_host.Step(), and Said
 * compares what was written since the last look and empties the list. xUnit makes a new instance
 * for each test, so each begins with its own host, scene and list.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Tests.Scenes;

public sealed class LifeTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly Scene m_scene = new("Test");
    readonly List<string> m_calls = [];

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Updates are not written down, as they would come with every frame; a test that cares about
    /// them passes Updating.
    /// </summary>
    sealed class Recorder(List<string> calls, string name) : Component
    {
        public Action? Updating { get; init; }

        protected override void OnAwake() => calls.Add($"{name} awake");
        protected override void OnEnabled() => calls.Add($"{name} enabled");
        protected override void OnStart() => calls.Add($"{name} start");
        protected override void OnUpdate() => Updating?.Invoke();
        protected override void OnDisabled() => calls.Add($"{name} disabled");
        protected override void OnDestroyed() => calls.Add($"{name} destroyed");
    }

    [Fact]
    public void Components_wake_with_their_node_and_are_enabled_apart_from_it()
    {
        var off = new Recorder(m_calls, "off") { Enabled = false };
        var hidden = new Recorder(m_calls, "hidden");
        var sleeping = new Node(active: false) { hidden };
        m_scene.Add(new Node { new Recorder(m_calls, "on"), off, sleeping });
        m_host.Step();
        // A disabled component still wakes with its active node, but is neither enabled nor
        // started. Nothing is heard of the hidden one, whose node is inactive.
        Said("on awake", "on enabled", "off awake", "on start");

        off.Enabled = true;
        sleeping.ActiveSelf = true;
        sleeping.ActiveSelf = false;
        m_host.Step();
        // Enabling takes effect at once, while the start waits for the step. The hidden one was
        // switched off again before that step, so it has no start.
        Said("off enabled", "hidden awake", "hidden enabled", "hidden disabled", "off start");
        Assert.False(hidden.IsActiveAndEnabled);
    }

    [Fact]
    public void What_is_destroyed_lives_until_the_frame_ends_and_can_still_be_read()
    {
        var child = new Recorder(m_calls, "child");
        var never = new Recorder(m_calls, "never");
        var root = new Node("Panel") { new Recorder(m_calls, "root"), new Node { child }, new Node(active: false) { never } };
        m_scene.Add(root);
        // Taken before the destruction, to see below that the token handed out earlier is the one
        // that gets cancelled.
        var token = child.DestroyToken;
        m_host.Step();
        m_calls.Clear();

        root.Destroy();
        // A second call must change nothing: each line is expected once below.
        root.Destroy();
        Assert.True(EngineObject.Exists(child));
        Assert.Contains(root, m_scene.Roots);
        m_host.Step();

        // The whole tree is disabled before any of it is destroyed, parents first. The component
        // that never woke gets no call, though it counts as destroyed.
        Said("root disabled", "child disabled", "root destroyed", "child destroyed");
        Assert.False(EngineObject.Exists(child));
        Assert.True(token.IsCancellationRequested && never.IsDestroyed && !child.IsActiveAndEnabled);
        Assert.Empty(m_scene.Roots);
        // The links between destroyed nodes stay readable, but the next line shows that nothing
        // can be added to them.
        Assert.Equal("Panel", child.Node.Parent!.Name);
        Assert.Throws<InvalidOperationException>(() => root.Add(new Node()));
    }

    [Fact]
    public void An_error_in_one_component_is_logged_and_stops_no_other()
    {
        var errors = new List<LogEntry>();
        Log.Written += errors.Add;
        var updates = 0;
        // Stands before the fine one in the same node, so an error that broke off the round of
        // updates would keep the other from its own.
        var broken = new Recorder(m_calls, "broken") { Updating = () => throw new FormatException("no") };
        m_scene.Add(new Node { broken, new Recorder(m_calls, "fine") { Updating = () => updates++ } });
        m_host.Step();
        m_host.Step();
        // The event is static and outlives the test; without this the list would go on gathering
        // errors of later tests.
        Log.Written -= errors.Add;

        Assert.Equal(2, updates);
        Assert.All(errors, e => Assert.Equal((LogSeverity.Exception, broken), (e.Severity, e.Context)));
        // One error for each frame: a component that threw is still updated in the next one.
        Assert.Equal(2, errors.Count);
    }

    [Fact]
    public void Scenes_replace_each_other_but_for_what_outlives_them()
    {
        var music = new Recorder(m_calls, "music");
        Scene.Define("Start", () => [new Node("Loader") { new Recorder(m_calls, "loader") }, new Node("Music") { music }]);
        Scene.Define("Game", () => [new Node("Board") { new Recorder(m_calls, "board") }]);
        Scene.Define("Extra", () => []);
        // Takes the scene of the field away, as the list of loaded scenes is compared as a whole
        // below.
        m_scene.Unload();

        m_host.Run(async () =>
        {
            await Scene.Load(0);
            music.Node.OutliveScene();
            // The load returns after waking and before the first start, so the starts of loader
            // and music are still to come and head the list below.
            m_calls.Clear();
            // prepare runs while the new nodes are inactive and the old scene still stands, so it
            // can set things up before anything wakes.
            var scene = await Scene.Load("Game", prepare: s =>
            {
                Assert.False(s.Roots[0].ActiveInHierarchy);
                m_calls.Add("prepare");
            });

            Said("loader start", "music start", "prepare", "loader disabled", "loader destroyed", "board awake", "board enabled");
            Assert.Equal([scene], Scene.Loaded);
            Assert.Same(music.Node, Scene.FindNode("Music"));
            // Music and board. The music node is found although no scene in Scene.Loaded holds it.
            Assert.Equal(2, Scene.FindAll<Recorder>().Count);

            await Scene.Load("Extra", additive: true);
            Assert.Equal(["Game", "Extra"], Scene.Loaded.Select(s => s.Name));
        });
    }

    [Fact]
    public void Nodes_are_found_by_type_name_path_and_tag()
    {
        var deep = new Node("Title", tag: "Goal") { new Recorder(m_calls, "deep") };
        var hidden = new Node("Hidden", active: false) { new Recorder(m_calls, "hidden") };
        var root = new Node("Panel") { hidden, new Node("Body") { deep } };
        m_scene.Add(root);

        Assert.Same(deep, root.FindPath("Body/Title"));
        // A path begins at the direct children, and Title lies one level deeper.
        Assert.Null(root.FindPath("Title"));
        Assert.Same(deep, Scene.FindNode("Title"));
        Assert.Same(deep, Scene.FindTag("Goal"));
        Assert.Same(deep, root.FindBelow<Recorder>()!.Node);
        // Hidden stands before Body, so it is met first as soon as inactive nodes count.
        Assert.Same(hidden, root.FindBelow<Recorder>(inactive: true)!.Node);
        // The search upwards begins at the node itself.
        Assert.Same(deep.GetComponent<Recorder>(), deep.FindAbove<Recorder>());

        deep.SetParent(root);
        deep.MoveFirst();
        Assert.Equal(["Title", "Hidden", "Body"], root.Children.Select(c => c.Name));
        // Moving Title to the front pushes Body from index 1 to 2.
        Assert.Equal(2, root.FindPath("Body")!.SiblingIndex);
    }

    void Said(params string[] expected)
    {
        Assert.Equal(expected, m_calls);
        m_calls.Clear();
    }
}
