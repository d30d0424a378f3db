/*
 * Runs game modules through showing, hiding, replacing and unloading, together with the panels and
 * views that belong to them. The constructor installs the module bindings in a container built on
 * that of the UI host, and the small modules declared below the tests are built from templates in
 * the asset catalog or from scenes. A test asks the controller for a command, lets Run step frames
 * until the command completes, and then looks at the module, the panels and the collected errors.
 * Panels may need further frames after that, hence the extra steps before many assertions.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Tests.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.App;

public sealed class ModuleTests : IDisposable
{
    readonly UiHost m_host = new();
    readonly Container m_container;
    readonly ModulesController m_modules;

    /// <summary>
    /// The catalog is static, so the templates are registered once for the class, while host and
    /// container are new for each test. The names must match those in the configs and the type
    /// names that Get looks up.
    /// </summary>
    static ModuleTests()
    {
        AssetCatalog.Add(nameof(Garden), new ModuleTemplate<Garden>());
        AssetCatalog.Add(nameof(Cellar), new ModuleTemplate<Cellar>());
        AssetCatalog.Add(nameof(Ruin), new ModuleTemplate<Ruin>());
        AssetCatalog.Add(nameof(Tower), new TowerTemplate());
        AssetCatalog.Add(nameof(Lighthouse), new LighthouseTemplate());
        AssetCatalog.Add(nameof(Ferry), new FerryTemplate());
        AssetCatalog.Add(nameof(Barge), new BargeTemplate());
    }

    public ModuleTests()
    {
        m_container = new Container(m_host.Container);
        // Garden has load mode None and stays loaded after it is hidden; Cellar leaves the mode
        // out and is gone. Harbour has no template and lists the scenes it is made of.
        var configs = SettingsReader.Read<LoaderConfigs>("""
            { "configs": [{ "name": "Garden", "loadMode": "None" }, { "name": "Cellar" }, { "name": "Ruin" }, { "name": "Tower" },
              { "name": "Lighthouse" }, { "name": "Ferry" }, { "name": "Barge" },
              { "name": "Harbour", "scenes": [{ "name": "Harbour" }, { "name": "Sea" }] }] }
            """u8, "test");
        m_container.Bind<SceneLoader>();
        // Injection comes first because InstallBindings is given no container to bind into.
        m_container.Inject(configs);
        configs.InstallBindings();
        m_container.Bind<LoadModuleSceneCommand.Factory>();
        m_container.Bind<LoadModuleTemplateCommand.Factory>();
        m_container.Bind<LoadModuleByConfigCommand.Factory>();
        m_container.Bind<HideModuleOperation.Factory>();
        m_container.Bind<ShowModuleOperation.Factory>();
        m_modules = m_container.Resolve<ModulesController>();
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Modules_take_turns()
    {
        var told = new List<string>();
        m_modules.OnModuleShowEvent += module => told.Add($"+{module.TypeName}");
        m_modules.OnModuleHideEvent += module => told.Add($"-{module.TypeName}");

        // No config has this name, so there is no command to run, not even one that fails.
        Assert.Null(m_modules.TryShowModule("Attic"));
        Assert.True(Run(m_modules.TryShowModule(nameof(Garden))!));
        var garden = Get<Garden>()!;
        Assert.Equal((true, 1), (garden.IsShowed.Value, garden.Subscriptions));

        var change = m_modules.HideModule(nameof(Garden));
        // The second half is attached before any frame is run, which makes hiding and showing one
        // change with a single result.
        Assert.True(change.AndShowModule(nameof(Cellar)));
        Assert.True(Run(change));
        Assert.Equal((false, 0, true), (garden.IsShowed.Value, garden.Subscriptions, Get<Cellar>()!.IsShowed.Value));

        // One is kept for the next time, the other one is not.
        Assert.True(Run(m_modules.HideModule(nameof(Cellar))));
        m_host.Step();
        Assert.Equal((garden, null), (Get<Garden>(), Get<Cellar>()));
        // In the exchange Cellar is shown before Garden is hidden, so there is no moment without a
        // module.
        Assert.Equal(["+Garden", "+Cellar", "-Garden", "-Cellar"], told);
        Assert.Empty(m_host.Errors);
    }

    [Fact]
    public void A_module_that_cannot_be_loaded_leaves_the_player_where_he_was()
    {
        Assert.True(Run(m_modules.TryShowModule(nameof(Garden))!));
        var change = m_modules.HideModule(nameof(Garden));
        change.AndShowModule(nameof(Ruin));
        // Ruin reports failed assets after 3 seconds, which fails the whole change. Garden must
        // not have been hidden by then, and the loading panel has to go away as well.
        Assert.False(Run(change));
        m_host.Step(60);
        Assert.True(Get<Garden>()!.IsShowed.Value);
        Assert.False(m_host.Ui.IsShow<Game.Ui.Panels.LoadingPanel>());
        Assert.NotEmpty(m_host.Errors);
    }

    [Theory]
    [InlineData(nameof(Tower))]
    [InlineData(nameof(Lighthouse))]
    public void The_screen_of_a_module_comes_and_goes_with_it(string module)
    {
        Assert.True(Run(m_modules.TryShowModule(module)!), string.Join('\n', m_host.Errors));
        m_host.Step(60);
        // The two modules reach their panel by different routes: Tower through a ModuleUi,
        // Lighthouse through the ViewUi of its Lantern.
        AbstractUiPanel? screen = module == nameof(Tower) ? m_host.Ui.TryGetPanel<BellsPanel>() : m_host.Ui.TryGetPanel<LampPanel>();
        Assert.NotNull(screen);
        if (screen is BellsPanel bells) Assert.Same(Get<Tower>(), bells.Tower);

        Assert.True(Run(m_modules.HideModule(module)));
        m_host.Step(60);
        Assert.True(screen.IsDestroyed);
        Assert.Empty(m_host.Errors);
    }

    [Fact]
    public void Whatever_belongs_to_a_module_knows_what_that_was_shown_with()
    {
        var few = new Passengers(3);
        // The limit is below 5: 3 passengers pass, 9 do not, and missing arguments are refused
        // too.
        Assert.Equal((true, false, false), (new NotOverloaded().CanShow(few), new NotOverloaded().CanShow(new Passengers(9)), new NotOverloaded().CanShow()));
        Assert.True(Run(m_modules.TryShowModule(nameof(Ferry), few)!), string.Join('\n', m_host.Errors));
        Assert.True(Run(m_modules.TryShowModule(nameof(Barge), few)!), string.Join('\n', m_host.Errors));
        m_host.Step(60);
        var (ferry, barge) = (Get<Ferry>()!, Get<Barge>()!);
        // The arguments given to the module must reach its UI, its start panel and its views,
        // whichever base class they use.
        Assert.Equal((few, few), (ferry.Node.GetComponent<FerryUi>()!.Passengers, m_host.Ui.TryGetPanel<DeckPanel>()!.Passengers));
        Assert.Equal((few, few), (barge.Node.GetComponent<Flag>()!.Passengers, barge.Node.GetComponent<BargeUi>()!.Passengers));
        // The module's own container also knows it by its base type, which lets code depend on the
        // arguments without naming Ferry.
        Assert.Same(ferry, ferry.Context.Container.Resolve<ModuleWithArgs<Passengers>>());
        Assert.True(Run(m_modules.HideModule(nameof(Ferry))));
        Assert.Null(ferry.Args);

        // What it listened to while it was shown ends with it, however that comes about.
        var (waves, heard) = (new R3.Subject<int>(), 0);
        barge.Subscribe(waves, _ => heard++);
        // Barge is unloaded without being hidden first, so the subscription has to end on this
        // path as well.
        m_modules.UnloadModule(barge);
        waves.OnNext(1);
        Assert.Equal(0, heard);
    }

    [Theory]
    [InlineData(nameof(Garden))]
    [InlineData(nameof(Cellar))]
    [InlineData(nameof(Tower))]
    public void A_module_can_come_again_in_the_frame_in_which_it_goes(string module)
    {
        // The first command is still under way when the same module is asked for again. Running
        // only the second must complete both.
        var first = m_modules.TryShowModule(module)!;
        Assert.True(Run(m_modules.TryShowModule(module)!));
        Assert.True(first.IsCompleted);

        // The hide command is left unfinished on purpose; the show that follows in the same frame
        // has to win.
        m_modules.HideModule(module);
        Assert.True(Run(m_modules.TryShowModule(module)!));
        AssertShown();

        var change = m_modules.HideModule(module);
        // Here one change both hides and shows the same module, so it must not end up hiding what
        // it has just shown.
        change.AndShowModule(module);
        Assert.True(Run(change));
        AssertShown();

        void AssertShown()
        {
            // The wait gives a late hide the time to do its harm before the state is checked. The
            // bells must be on show for Tower and for no other module.
            m_host.Step(60);
            Assert.Equal(module, m_modules.Container.GetActiveModule()?.TypeName);
            Assert.Equal(module == nameof(Tower), m_host.Ui.IsShow<BellsPanel>());
            Assert.Empty(m_host.Errors);
        }
    }

    /// <summary>
    /// After 1 frame the lamp panel's first show is still settling and the change adds no update.
    /// After 10 frames the panel is there already and is updated once. In both cases the show event
    /// comes a single time.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(10, 1)]
    public void A_panel_that_takes_the_place_of_a_module_comes_once_and_gets_its_data_once(int frames, int updates)
    {
        Assert.True(Run(m_modules.TryShowModule(nameof(Garden))!));
        var shows = 0;
        m_host.Ui.EventPanelShow += _ => shows++;
        m_host.Ui.ShowPanel<LampPanel>();
        m_host.Step(frames);
        var change = m_modules.HideModule(nameof(Garden));
        change.AndShowPanel<LampPanel>();
        Assert.True(Run(change));
        m_host.Step(10);
        Assert.Equal((false, 1, updates), (Get<Garden>()!.IsShowed.Value, shows, m_host.Ui.TryGetPanel<LampPanel>()!.Updates));
    }

    [Fact]
    public void A_module_stays_where_the_panel_that_was_to_take_its_place_never_came()
    {
        Assert.True(Run(m_modules.TryShowModule(nameof(Garden))!));
        // The change is not passed to Run, as it is not expected to complete: its panel is taken
        // back before a frame has passed.
        m_modules.HideModule(nameof(Garden)).AndShowPanel<LampPanel>();
        m_host.Ui.HidePanel<LampPanel>();
        m_host.Step(10);
        // Another panel appearing must not be mistaken for the awaited one, which would hide
        // Garden.
        m_host.Ui.ShowPanel<Game.Ui.Panels.LoadingPanel>();
        m_host.Step(60);
        Assert.True(Get<Garden>()!.IsShowed.Value);
    }

    [Fact]
    public void A_module_of_several_scenes_comes_and_goes_with_all_of_them()
    {
        // Only the first scene holds the module component; the second is there to show that it is
        // loaded and removed along with it.
        Scene.Define("Harbour", static () => [new Node("Harbour") { new Harbour() }]);
        Scene.Define("Sea", static () => [new Node("Sea")]);
        Assert.True(Run(m_modules.TryShowModule(nameof(Harbour))!));
        // Test is the host's own scene and must outlast the module. The others follow in the order
        // of the config.
        Assert.Equal(["Test", "Harbour", "Sea"], Scene.Loaded.Select(scene => scene.Name));
        Assert.True(Run(m_modules.HideModule(nameof(Harbour))));
        Assert.Equal(["Test"], Scene.Loaded.Select(scene => scene.Name));
        Assert.Empty(m_host.Errors);
    }

    /// <summary>
    /// Gives null when the module is not loaded. The lookup is by type name, so a module class must
    /// be called the same as its config.
    /// </summary>
    T? Get<T>() where T : Module => (T?)m_container.Resolve<ModulesContainer>().TryGetModule(typeof(T).Name);

    /// <summary>
    /// Steps the host until Completed delivers a result and returns it, so a failed command is for
    /// the caller to judge. After 500 frames without a result the test fails and shows the errors
    /// collected so far.
    /// </summary>
    bool Run(AbstractCommand command)
    {
        bool? result = null;
        command.Completed += (_, succeeded) => result = succeeded;
        for (var frame = 0; result is null; frame++)
        {
            Assert.True(frame < 500, string.Join('\n', m_host.Errors));
            m_host.Step();
        }
        return result.Value;
    }

    /// <summary>
    /// Serves modules that need nothing on their node but themselves; those with a UI or a view
    /// have templates of their own.
    /// </summary>
    sealed class ModuleTemplate<T> : Template<T> where T : Module, new()
    {
        protected override Node Build(T component) => new(typeof(T).Name) { component };
    }
}

sealed class Garden : Module
{
    readonly R3.Subject<int> m_seasons = new();

    /// <summary>
    /// Holds the last value heard, not a count: 1 after showing, 0 after hiding.
    /// </summary>
    public int Subscriptions { get; private set; }

    protected override void OnShow()
    {
        base.OnShow();
        Subscribe(m_seasons, season => Subscriptions = season);
        // Sent right after subscribing, so the 1 arrives only if the subscription is live.
        m_seasons.OnNext(1);
    }

    protected override void OnHide()
    {
        // The base call must come first, since it ends the subscriptions made while shown. If one
        // survived, the 2 sent below would overwrite the 0.
        base.OnHide();
        Subscriptions = 0;
        m_seasons.OnNext(2);
    }
}

sealed class Cellar : Module;

sealed class Harbour : Module;

sealed class Tower : Module;

sealed class TowerUi : ModuleUi<Tower>
{
    /// <summary>
    /// The start panel is set in the constructor, so it is known before the component joins a node.
    /// </summary>
    public TowerUi() => m_startPanelRef = PanelAssetReference.Of<BellsPanel>();
}

sealed class BellsPanel : ModuleUiPanel<Tower>
{
    /// <summary>
    /// Makes the inherited module visible to the test, which checks that it is the very instance
    /// that was shown.
    /// </summary>
    public Tower Tower => Module;
}

sealed class BellsPanelTemplate : Template<BellsPanel>
{
    protected override Node Build(BellsPanel panel) => new("Bells", rect: UiRect.Fill()) { panel };
}

sealed class TowerTemplate : Template<Tower>
{
    protected override Node Build(Tower tower) => new("Tower") { tower, new TowerUi() };
}

sealed class Lighthouse : Module;

sealed class Lantern : ModuleView<Lighthouse>;

sealed class LanternUi : ViewUi<Lantern, Lighthouse>
{
    public LanternUi() => m_startPanelRef = PanelAssetReference.Of<LampPanel>();
}

sealed class LampPanel : UIPanel
{
    /// <summary>
    /// Counts calls of UpdatePanel, which tell a panel being given data from a panel being shown.
    /// </summary>
    public int Updates { get; private set; }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        Updates++;
    }
}

sealed class LampPanelTemplate : Template<LampPanel>
{
    protected override Node Build(LampPanel panel) => new("Lamp", rect: UiRect.Fill()) { panel };
}

sealed class LighthouseTemplate : Template<Lighthouse>
{
    /// <summary>
    /// Module, view and view UI share one node, and the panel is tied to the module through the
    /// view between them.
    /// </summary>
    protected override Node Build(Lighthouse lighthouse) => new("Lighthouse") { lighthouse, new Lantern(), new LanternUi() };
}

/// <summary>Takes its time, and then fails.</summary>
sealed class Ruin : Module
{
    /// <summary>
    /// Returns at once and leaves the load open; it ends when Fall reports the failure.
    /// </summary>
    protected override void OnLoadAssets() => Fall().Forget();

    async Task Fall()
    {
        await Wait.Seconds(3);
        OnAssetsLoaded(false);
    }
}

sealed class Passengers(int count) : BaseModule.AbstractArgs
{
    public int Count => count;
}

sealed class NotOverloaded : ModuleShowValidatorArgs<Passengers>
{
    /// <summary>
    /// With null arguments the comparison is null &lt; 5, which is false, so no separate check is
    /// needed.
    /// </summary>
    protected override bool CanShowArgs(Passengers? args) => args?.Count < 5;
}

sealed class Ferry : ModuleWithArgs<Passengers>;

sealed class FerryUi : ModuleUiWithArgs<Ferry, Passengers>
{
    public FerryUi() => m_startPanelRef = PanelAssetReference.Of<DeckPanel>();

    public Passengers? Passengers => Args;
}

sealed class DeckPanel : UiPanelWithArgs<Ferry, Passengers>
{
    public Passengers? Passengers => Args;
}

sealed class DeckPanelTemplate : Template<DeckPanel>
{
    protected override Node Build(DeckPanel panel) => new("Deck", rect: UiRect.Fill()) { panel };
}

sealed class FerryTemplate : Template<Ferry>
{
    protected override Node Build(Ferry ferry) => new("Ferry") { ferry, new FerryUi() };
}

sealed class Barge : ModuleWithArgs<Passengers>;

sealed class Flag : ModuleViewWithArgs<Barge, Passengers>
{
    /// <summary>
    /// Args is republished here and in the classes around it so that the test can compare what each
    /// of them received.
    /// </summary>
    public Passengers? Passengers => Args;
}

sealed class BargeUi : ViewUiWithArgs<Flag, Barge, Passengers>
{
    public Passengers? Passengers => Args;
}

sealed class BargeTemplate : Template<Barge>
{
    protected override Node Build(Barge barge) => new("Barge") { barge, new Flag(), new BargeUi() };
}
