/*
 * Follows objects through the life of a project, a scene, an object with its own container, node
 * pools and signals. The nested types write what happens to them into one static list, and Said
 * compares that list with the expected steps and then empties it. Time passes only when a test
 * steps or runs the GameHost, so what is expected after a step is what that step did. Containers
 * are nested, with the project outermost and scene or object containers inside it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Tests.Composition;

public sealed class ContextTests : IDisposable
{
    static readonly List<string> s_said = [];

    readonly GameHost m_host = new();

    /// <summary>
    /// The list is static and outlives the test object, so entries of an earlier test must be
    /// dropped before each test.
    /// </summary>
    public ContextTests() => s_said.Clear();

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Records each stage of its life under its name. Only the constructor without parameters
    /// records the making, so First, which passes its name on, leaves no trace when it is made.
    /// </summary>
    class Service(string name) : IInitializable, ITickable, IDisposable, ILateDisposable
    {
        public Service() : this("service") => s_said.Add("service made");

        public void Initialize() => s_said.Add($"{name} initialised");
        public void Tick() => s_said.Add($"{name} ticks");
        public void Dispose() => s_said.Add($"{name} disposed");
        public void LateDispose() => s_said.Add($"{name} late");
    }

    sealed class First() : Service("first");

    sealed class Eager
    {
        public Eager() => s_said.Add("eager made");
    }

    /// <summary>
    /// Records when it is installed and then lets the test bind whatever it needs through the
    /// delegate.
    /// </summary>
    sealed class Install(string name, Action<Container>? bind = null) : Installer
    {
        public override void InstallBindings()
        {
            s_said.Add($"install {name}");
            bind?.Invoke(Container);
        }
    }

    sealed class Panel : Component
    {
        [Inject] public Service Service { get; private set; } = null!;
        [Inject] public Container Container { get; private set; } = null!;
        /// <summary>
        /// Filled from a text given to Instantiate or from a string bound in the container, and
        /// null when there is neither.
        /// </summary>
        [Inject(Optional = true)] public string? Title { get; private set; }

        /// <summary>
        /// The record shows whether the service was injected before the component woke.
        /// </summary>
        protected override void OnAwake() => s_said.Add($"panel awake {Service is not null}");
        protected override void OnStart() => s_said.Add("panel start");
        protected override void OnDestroyed() => s_said.Add("panel destroyed");
    }

    /// <summary>
    /// Runs for the container of its own node. It binds the existing panel, so that the container
    /// can hand it out, and a First whose life then follows that container.
    /// </summary>
    sealed class PanelInstaller : ComponentInstaller
    {
        public override void InstallBindings()
        {
            s_said.Add("install panel");
            Container.BindAll(Node.GetComponent<Panel>()!);
            Container.BindAll<First>();
        }
    }

    sealed class PanelTemplate : Template<Panel>
    {
        /// <summary>
        /// The ObjectContext gives this node a container of its own; PlainTemplate has none and is
        /// filled from the container around it.
        /// </summary>
        protected override Node Build(Panel panel) => new("Panel") { new ObjectContext(), new PanelInstaller(), panel };
    }

    sealed class Extra : Component;

    sealed class Behaviour : StateBehaviour
    {
        [Inject] public Service Service { get; private set; } = null!;
    }

    sealed class PlainTemplate : Template<Panel>
    {
        protected override Node Build(Panel panel) => new("Plain")
        {
            panel,
            new Animator(new StateGraph().Add("idle", behaviours: () => new Behaviour())),
        };
    }

    [Fact]
    public void The_project_starts_and_ends_in_its_order()
    {
        ProjectContext.Installing += context =>
        {
            // Asset installers run after the ordinary ones, although this one is added first.
            // Inserting "core" at 0 puts it ahead of the others.
            context.AssetInstallers.Add(new Install("asset"));
            context.Installers.Insert(0, new Install("core", c =>
            {
                c.BindAll<Service>();
                c.BindAll<First>();
                // A lower number comes earlier, so First goes ahead of Service although it was
                // bound later.
                c.SetOrder<First>(-1);
                c.Bind<Eager>().Eager();
            }));
            context.Installers.Add(new Install("plain"));
        };
        ProjectContext.Start();
        // Eager objects are made at the start. Service is made there too, without being marked
        // eager.
        Said("install core", "install plain", "install asset", "eager made", "service made");

        // The first step initialises without ticking; ticks begin with the second.
        m_host.Step();
        Said("first initialised", "service initialised");
        m_host.Step();
        Said("first ticks", "service ticks");
        m_host.Dispose();
        // Disposal runs against the order of initialising, and every Dispose comes before the
        // first LateDispose.
        Said("service disposed", "first disposed", "service late", "first late");
    }

    [Fact]
    public void A_template_is_filled_before_it_wakes_and_may_have_its_own_container()
    {
        var project = ProjectContext.Start().Container;
        project.Bind<Service>();
        new Scene("Test");
        // The text goes to the panel's optional Title. Without a container of its own, the panel
        // gets the project's.
        var plain = project.Instantiate(new PlainTemplate(), null, "Hi");
        Assert.Equal(("Hi", project), (plain.Title, plain.Container));
        // Behaviours of an animator's states are injected as well, with the same shared Service.
        Assert.Same(plain.Service, ((Behaviour)plain.GetComponent<Animator>()!.Behaviours[0]).Service);
        Said("service made", "panel awake True");

        // Instantiated from a child container and without a parent node, the panel still ends up
        // below the node named "Project".
        var panel = new Container(project).Instantiate(new PanelTemplate());
        Assert.Equal("Project", panel.Node.Parent!.Name);
        Assert.Same(plain.Service, panel.Service);
        Assert.Same(panel, panel.Container.Resolve<Panel>());
        Assert.Null(project.TryResolve<Panel>());
        // There is no second "service made": the object's container finds the instance that the
        // project already holds.
        Said("install panel", "panel awake True");

        m_host.Step();
        // "panel start" appears twice because the plain panel from above starts in this step as
        // well.
        Said("first initialised", "panel start", "panel start");
        // Destroying takes effect during the next step, after the ticks: First ticks once more,
        // then the panel goes, and its container disposes what it holds.
        panel.Node.Destroy();
        m_host.Step();
        Said("first ticks", "panel destroyed", "first disposed", "first late");
    }

    [Fact]
    public void A_scene_has_a_container_that_the_loader_can_add_to()
    {
        var project = ProjectContext.Start().Container;
        project.Bind<Service>();
        // The templates are created here without a container, so their members are filled later by
        // the container of the scene.
        Scene.Define("Game", () => [new PanelTemplate().Create().Node, new PlainTemplate().Create().Node]);
        new Scene("Before");
        m_host.Run(async () =>
        {
            Context? context = null;
            // The callback runs before the objects of the scene are filled, which is how the bound
            // string still reaches the panel's Title.
            await project.Resolve<SceneLoader>().Load("Game", extraBindings: c =>
            {
                c.Bind<string>().From("from the loader");
                c.Bind<Extra>().FromNewNode().Eager();
                context = c.Resolve<Context>();
                // A third root, "Scene", stands beside the two defined ones. The node for Extra is
                // not there yet, since it is made after the bindings.
                Assert.Equal(["Panel", "Plain", "Scene"], context.Roots.Select(r => r.Name));
            });
            var plain = Scene.FindNode("Plain")!.GetComponent<Panel>()!;
            var panel = Scene.FindNode("Panel")!.GetComponent<Panel>()!;
            Assert.Equal("from the loader", plain.Title);
            Assert.Equal("Game", Scene.FindFirst<Extra>()!.Node.Scene!.Name);
            Assert.Same(context!.Container, plain.Container);
            // The panel with its own context gets a container below the scene's, while the plain
            // one uses the scene's directly.
            Assert.Same(plain.Container, panel.Container.Parent);
        });
    }

    [Fact]
    public void Pools_give_back_what_came_last_and_keep_their_nodes_at_home()
    {
        var project = ProjectContext.Start().Container;
        project.Bind<Service>();
        // Two panels are made in advance, and the path names the node under which the pool keeps
        // its nodes.
        project.BindPool<Panel>(new PlainTemplate(), initial: 2, "Field/Cells");
        project.BindPool<Panel>(new PlainTemplate(), id: "small");
        var pool = project.Resolve<NodePool<Panel>>();
        Assert.Equal((0, 2), (pool.ActiveCount, pool.InactiveCount));
        Assert.NotSame(pool, project.Resolve<NodePool<Panel>>("small"));

        // The third spawn exceeds the two prepared panels, so the pool has to grow.
        var (a, b, c) = (pool.Spawn(), pool.Spawn(), pool.Spawn());
        Assert.True(a.Node.ActiveInHierarchy);
        Assert.Equal("Cells", c.Node.Parent!.Name);
        // Moved away on purpose: Despawn must switch the node off and bring it back under the
        // pool's own parent.
        b.Node.SetParent(new Node());
        pool.Despawn(a);
        pool.Despawn(b);
        Assert.Equal((false, a.Node.Parent), (b.Node.ActiveSelf, b.Node.Parent));
        Assert.Throws<InvalidOperationException>(() => pool.Despawn(b));
        // The last one returned is handed out first, so b comes back and a stays in the pool.
        Assert.Same(b, pool.Spawn());
        Assert.Equal([a], pool.Inactive);

        m_host.Step();
        // Low memory empties the pool of its resting panels. Here a is destroyed, while b is in
        // use and survives.
        m_host.LowMemory.Run();
        m_host.Step();
        Assert.Equal((true, false, 0), (a.IsDestroyed, b.IsDestroyed, pool.InactiveCount));

        // Starts with one item and may hold three, so three spawns succeed and the fourth throws.
        var full = project.Create<MemoryPool<Panel>>(new PoolSettings(1, 3, PoolGrowth.Double), new PanelFactory());
        for (var i = 0; i < 3; i++) full.Spawn();
        Assert.Throws<InvalidOperationException>(full.Spawn);
    }

    sealed class PanelFactory : Factory<Panel>
    {
        public override Panel Create() => new();
    }

    record Move(int Cell);
    sealed record SpecialMove(int Cell) : Move(Cell);

    [Fact]
    public void Signals_reach_who_listens_now_in_order()
    {
        var bus = new SignalBus();
        var warnings = new List<LogEntry>();
        Log.Written += warnings.Add;
        bus.Declare<Move>();
        bus.TryFire(new SpecialMove(1));
        // Declaring Move does not cover the type derived from it: Fire throws for SpecialMove,
        // whereas TryFire lets it pass.
        Assert.Throws<InvalidOperationException>(() => bus.Fire(new SpecialMove(1)));
        bus.Fire(new Move(0));
        Log.Written -= warnings.Add;
        Assert.Equal(LogSeverity.Warning, Assert.Single(warnings).Severity);

        // Declared ahead of the subscriptions because Once uses both handles when the signal
        // arrives.
        IDisposable? once = null, removed = null;
        once = bus.Listen<Move>(Once);
        removed = bus.Listen<Move>(Removed);
        bus.Subscribe<Move>(Always);
        // Once ends its own subscription and that of Removed, and adds a new one, all while the
        // signal is on its way. Removed is therefore skipped although its turn had not come, and
        // the new listener hears nothing before the next signal.
        bus.Fire(new Move(1));
        Said("once 1", "always");
        bus.Fire(new Move(2));
        Said("always", "late 2");

        void Once(Move move)
        {
            s_said.Add($"once {move.Cell}");
            once!.Dispose();
            removed!.Dispose();
            bus.Subscribe<Move>(m => s_said.Add($"late {m.Cell}"));
        }

        void Removed() => s_said.Add("removed");
        void Always() => s_said.Add("always");
    }

    [Fact]
    public void A_container_takes_the_subscriptions_of_its_objects_with_it()
    {
        var game = new Container();
        game.Signals.Declare<Move>();
        var screen = new Container(game);
        game.Signals.Subscribe<Move>(() => s_said.Add("game"));
        screen.Signals.Subscribe<Move>(() => s_said.Add("screen"));
        game.Signals.Fire(new Move(1));
        screen.Dispose();
        // The disposed child still passes the signal up: the game's listener hears it, but the
        // screen's own subscription is gone. That makes "game", "screen", "game".
        screen.Signals.Fire(new Move(2));
        Said("game", "screen", "game");
    }

    /// <summary>
    /// Compares the full record in order and then clears it, so each call covers just what happened
    /// since the one before.
    /// </summary>
    static void Said(params string[] expected)
    {
        Assert.Equal(expected, s_said);
        s_said.Clear();
    }
}
