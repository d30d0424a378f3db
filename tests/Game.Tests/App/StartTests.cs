/*
 * Starts the whole game through StartedGame, or PlayedGame, and checks what the start shows,
 * saves, reports and survives. Games of one test share m_folder, so a later start reads what an
 * earlier one saved; each is disposed before the next begins, since the container and the web
 * handler are static. Earn and Earned write and read an amount in two save records, WaitForFailure
 * and Retry work the loading screen. Step, Feature and Sender are put into the game before its
 * first frame to fail on demand or to record what reaches them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Save;
using Zarnock.Game.Ui;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

public sealed class StartTests : IDisposable
{
    const string Reason = "This step fails.";

    readonly TestFolder m_folder = new();
    /// <summary>
    /// The device is shared by the tests and some of them change its language, so Dispose puts this
    /// one back.
    /// </summary>
    readonly SystemLanguage m_language = Device.Current.Language;

    public void Dispose()
    {
        Device.Current.Language = m_language;
        m_folder.Dispose();
    }

    [Fact]
    public void A_first_start_tells_only_of_the_saves_that_it_makes_and_the_next_of_nothing()
    {
        using (var game = new StartedGame(m_folder))
        {
            game.Until(() => CoreLoader.IsOver);
            Assert.Equal([GameScenes.Game], Scene.Loaded.Select(scene => scene.Name));
            Assert.Empty(game.Errors);
            var models = game.Container.ResolveAll<DataModel>().Where(model => model.Loaded.Value);
            // Each model that has loaded warns exactly once about its missing save, and nothing
            // else warns. Both sides are sorted because the order of loading does not matter here.
            Assert.Equal(models.Select(model => $"Could not load Persistence '{model.GetType().FullName}'; Creating default data...").Order(), game.Warnings.Order());
            game.Quit();
        }
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            // A default that was not written by the first start would warn again here.
            Assert.Empty(game.Errors.Concat(game.Warnings));
        }
    }

    [Fact]
    public void The_first_picture_shows_how_the_splash_begins_and_comes_before_all_work()
    {
        using var game = new StartedGame(m_folder);
        var models = game.Container.ResolveAll<DataModel>();
        // The check runs whenever a frame is rendered and would fail as soon as a model has
        // loaded, so the test makes one step only.
        game.Host.Loop.FrameRendering.Add(() => Assert.DoesNotContain(models, model => model.Loaded.Value));
        game.Host.Step();
        var splash = Scene.FindFirst<SplashScreenController>()!;
        // The tiles of the name are still at half their size or less, which shows the splash at
        // its beginning and not at its end.
        Assert.All(splash.Node.FindPath("Name")!.Children, static tile => Assert.InRange(tile.LocalScale.X, 0, 0.5f));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Any_key_ends_the_splash_once_the_menu_is_ready()
    {
        using var game = new StartedGame(m_folder);
        game.Host.Step();
        InputState.Current.Send(InputEvent.KeyDown(Key.Space));
        game.Until(() => CoreLoader.IsOver);
        // Left alone the splash keeps the start going for at least 2.5 seconds, as the test of the
        // steps checks, so 2 or less shows that the key has cut it short.
        Assert.InRange(game.Host.Time.Now, 0, 2);
    }

    [Fact]
    public void The_menu_answers_those_who_come_back_while_the_splash_still_fades()
    {
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            game.Quit();
        }
        using (var game = new StartedGame(m_folder))
        {
            // Waits for the button alone and not with UntilMenu, which also wants
            // CoreLoader.IsOver and would let the splash pass before the next check.
            game.Until(() => Scene.FindFirst<EndlessModeStartButtonWidget>()?.IsWithinReach() == true);
            Assert.True(CoreLoader.IsSplashShown);
            game.UntilMenu();
            Assert.InRange(game.Host.Time.Now, 0, 0.8);
        }
    }

    [Fact]
    public void The_steps_come_in_their_order_and_the_progress_with_them()
    {
        var (sender, progress) = (new Sender(), new List<float>());
        using var game = new StartedGame(m_folder, bindings: container => container.Bind<IAnalyticsSender>().From(sender));
        // Subscribed after the game is built but before its first step, so the list begins with
        // the first progress of the loading.
        game.Container.Resolve<IAppLoadingProgress>().ProgressChanged += progress.Add;
        game.Until(() => CoreLoader.IsOver);

        string[] steps =
        [
            nameof(EngineServicesWaiter), nameof(BackupWaiter), nameof(SaveSystemWaiter), nameof(AutoLoadingDataModelsWaiter), nameof(FirebaseInfrastructureWaiter),
            nameof(FirebaseRemoteConfigWaiter), nameof(SaveCommandWaiter), nameof(LocalizationWaiter), nameof(ModulesAppSubLoader),
        ];
        // Intersect keeps the order of the events and drops the steps that are not listed, so this
        // compares the order without fixing the full set of steps.
        Assert.Equal(steps, sender.Steps("preloader_module_init_complete").Intersect(steps));
        // A step that began and did not complete, or completed out of turn, would make the two
        // lists differ.
        Assert.Equal(sender.Steps("preloader_module_init_start"), sender.Steps("preloader_module_init_complete"));
        // The same value may be reported more than once, hence Distinct; the sums of floats are
        // compared with a tolerance.
        Assert.Equal([0.25f, 0.55f, 0.7525f, 0.8875f, 0.9775f, 1], progress.Distinct(), (a, b) => Math.Abs(a - b) < 0.001f);
        // The splash is what the player waits for.
        Assert.InRange(game.Host.Time.Now, 2.5, 2.6);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_step_that_fails_costs_the_steps_after_it_or_the_saves_or_the_start(bool throws)
    {
        int count;
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            // The number of waiters is taken from a real start, so a newly bound waiter gets its
            // own failing run without a change here.
            count = game.Container.ResolveAll<IWaiter>().Length;
            Earn(game, 0);
        }
        // Run i makes waiter i fail, expects the amount i that the run before has saved, and saves
        // i + 1. The start above saved 0 for the first run, so a save lost by a failing step shows
        // in that run or the next.
        for (var i = 0; i < count; i++)
        {
            using var game = new StartedGame(m_folder);
            var waiters = ((WaitersController)game.Container.Resolve<IWaitersController>()).Waiters;
            var (failing, steps) = (waiters[i], waiters.ConvertAll(waiter => new Step(waiter)));
            steps[i].Failure = throws ? _ => throw new InvalidOperationException(Reason) : _ => Task.FromResult(false);
            // The controller's own list is refilled in place before the first step, so the game
            // runs the wrappers. ConvertAll has already made a separate list, which is why Clear
            // does not empty steps.
            waiters.Clear();
            waiters.AddRange(steps);

            // Only an essential step stops the start at the loading screen. Its Failure is used up
            // by then, so the retry runs the real waiter.
            if (failing.IsEssential) Retry(game);
            game.UntilMenu();
            Assert.Contains(game.Errors, error => error.StartsWith("Error while executing command"));
            // Every other step must have run its real waiter. The failing one has done so only if
            // it is essential, through the retry; otherwise it is passed over and HasRun stays
            // false.
            Assert.All(steps, step => Assert.True(step.HasRun == (step != steps[i] || failing.IsEssential), $"{step.Waiter} after {failing} failed"));
            Assert.Equal((i, i), Earned(game));
            Earn(game, i + 1);
        }
    }

    [Fact]
    public void A_feature_that_can_not_begin_keeps_neither_the_others_nor_the_player_out()
    {
        // The two orders are the ends of the int range, so the features stand on either side of
        // what the game itself binds.
        Feature[] features = [new(int.MinValue, fails: true), new(int.MaxValue, fails: false)];
        using var game = new StartedGame(m_folder, bindings: container => Array.ForEach(features, item => container.BindAll(item)));
        game.UntilMenu();
        // Each feature is bound to two interfaces and called twice by one method. The failing one
        // is called the second time too, which gives the two errors below.
        Assert.Equal([2, 2], features.Select(feature => feature.Calls));
        Assert.Equal(2, game.Errors.Count(error => error.Contains(Reason)));
    }

    [Theory]
    [InlineData("save.sav")]
    [InlineData("MemPack/Zarnock.Play.HintStorageModel.mempak")]
    public void A_save_that_can_not_be_opened_is_waited_for_and_not_written_over(string name)
    {
        Device.Current.Language = SystemLanguage.German;
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            Earn(game, 7);
        }
        var (path, content) = (m_folder[name], File.ReadAllBytes(m_folder[name]));
        // FileShare.None makes the game's own attempt to open the file fail. The game is disposed
        // before the file is let go, so nothing it does on its way out can reach the file either.
        using (File.Open(path, FileMode.Open, FileAccess.Read, FileShare.None))
        using (var game = new StartedGame(m_folder))
        {
            WaitForFailure(game);
            Assert.Equal("German", Terms.CurrentLanguage);
            // An explicit save and the quit are both tried while the data could not be read; the
            // bytes compared below must be the old ones.
            game.Container.Resolve<HintStorageModel>().Save();
            game.Quit();
        }
        Assert.Equal(content, File.ReadAllBytes(path));

        var held = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.None);
        using (var game = new StartedGame(m_folder))
        {
            // The file is released only after the failure has been shown, so the first attempt
            // fails and the retry finds a readable save with the 7 of the first start.
            using (held) WaitForFailure(game);
            Retry(game);
            game.UntilMenu();
            Assert.Equal((7, 7), Earned(game));
        }
    }

    [Theory]
    [InlineData(SystemLanguage.English, "en", "Try again")]
    [InlineData(SystemLanguage.French, "fr", "Réessayer")]
    [InlineData(SystemLanguage.German, "de", "Erneut versuchen")]
    [InlineData(SystemLanguage.Portuguese, "pt", "Tentar de novo")]
    [InlineData(SystemLanguage.Russian, "ru", "Ещё раз")]
    [InlineData(SystemLanguage.Spanish, "es", "Reintentar")]
    [InlineData((SystemLanguage)22, "en", "Try again")]
    public void The_game_is_played_in_the_language_of_the_device_and_keeps_it(SystemLanguage language, string code, string text)
    {
        Device.Current.Language = language;
        // The device changes its language after the first start, and the second must still use the
        // first one. For French: "fr", then the device turns German, then "fr" again from the
        // save.
        for (var start = 0; start < 2; start++)
        {
            using var game = new PlayedGame(m_folder.Path);
            game.WaitForMenu();
            var texts = game.Container.Resolve<ILocalizationProvider>();
            Assert.Equal((code, text, ""), (texts.LanguageCode.CurrentValue, texts.GetTranslation("loading.retry"), texts.GetTranslation("no such term")));
            if (start == 1)
            {
                game.StartLevel();
                game.TapRightLetter();
            }
            Assert.Empty(game.Errors);
            // Only a language that is new to the game would be changed to.
            Device.Current.Language = language == SystemLanguage.German ? SystemLanguage.English : SystemLanguage.German;
        }
    }

    [Fact]
    public void A_service_that_fails_to_take_an_event_troubles_neither_the_game_nor_the_other_services()
    {
        // The failing sender is bound first, so an exception that ended the round would keep the
        // event from the second.
        Sender[] senders = [new() { Fails = true }, new()];
        using var game = new StartedGame(m_folder, bindings: container => Array.ForEach(senders, item => container.BindAll(item)));
        game.UntilMenu();
        // The service has a currency of its own for every event.
        game.Container.Resolve<IAnalytics>().CustomEvent("paid", new() { ["currency"] = "EUR" });
        Assert.Equal("EUR", senders[1].Events.Single(sent => sent.Name == "paid").Parameters["currency"]);
    }

    [Fact]
    public void The_game_is_played_with_one_finger_at_a_time()
    {
        using var game = new StartedGame(m_folder);
        game.UntilMenu();
        // Both fingers go down before the same frame. The first one is kept and the second is
        // ignored, not queued or swapped in.
        foreach (var finger in (int[])[1, 2]) InputState.Current.Send(InputEvent.Touch(InputEventKind.TouchDown, finger, new(5, 5)));
        game.Host.Step();
        Assert.Equal(1, Assert.Single(InputState.Current.Touches).Finger);
    }

    /// <summary>Changes one record of each form, and ends the game in the same frame.</summary>
    static void Earn(StartedGame game, int amount)
    {
        var (user, hints) = (game.Container.Resolve<User>(), game.Container.Resolve<HintStorageModel>());
        (user.CoinsCount, hints.Data.HintCount) = (amount, amount);
        user.Save();
        hints.Save();
        game.Quit();
    }

    static (int, int) Earned(StartedGame game) => ((int)game.Container.Resolve<User>().CoinsCount, game.Container.Resolve<HintStorageModel>().Data.HintCount);

    static LoadingScreenController WaitForFailure(StartedGame game)
    {
        // While no loading screen exists the pattern is simply false and the game steps on.
        game.Until(() => Scene.FindFirst<LoadingScreenController>() is { m_failure.ActiveSelf: true });
        // Forty more seconds show that the failure stays until the player acts: the game neither
        // loads by itself nor goes on without the step.
        for (var second = 0; second < 40; second++) game.Host.Step(1);
        Assert.False(game.IsLoaded);
        return Scene.FindFirst<LoadingScreenController>()!;
    }

    /// <summary>
    /// Only clicks. The caller has to run the game on, as with UntilMenu, before the new attempt
    /// can have a result.
    /// </summary>
    static void Retry(StartedGame game) => WaitForFailure(game).m_retryButton.Click();

    sealed class Step(IWaiter waiter) : IWaiter
    {
        public IWaiter Waiter => waiter;
        /// <summary>Runs once in its place.</summary>
        public Func<CancellationToken, Task<bool>>? Failure { get; set; }
        public bool HasRun { get; private set; }

        public int Order => waiter.Order;
        public bool IsEssential => waiter.IsEssential;

        /// <summary>
        /// The failure is taken and cleared in one assignment. With a Failure set, the first call
        /// returns it and leaves HasRun false; the second call finds null, sets HasRun and returns
        /// the real command.
        /// </summary>
        public AbstractCommand? GetWaiter()
        {
            (var failure, Failure) = (Failure, null);
            HasRun = failure is null;
            return failure is null ? waiter.GetWaiter() : new TaskCommand(failure);
        }
    }

    sealed class Feature(int order, bool fails) : IPreLoadInit, IAppPostLoadInit
    {
        public int Order => order;
        public int Calls { get; private set; }

        public void PostLoadInit()
        {
            Calls++;
            if (fails) throw new InvalidOperationException(Reason);
        }
    }

    sealed class Sender : IAnalyticsSender
    {
        public bool Fails { get; init; }
        public List<AnalyticsEvent> Events { get; } = [];
        public AnalyticsStatus SendStatus => AnalyticsStatus.Enabled;

        /// <summary>
        /// Keeps what follows the last dot of the step's name, so "a.b.SaveCommandWaiter" gives
        /// "SaveCommandWaiter", which can be compared with nameof.
        /// </summary>
        public IEnumerable<string> Steps(string name) => Events.Where(sent => sent.Name == name).Select(sent => $"{sent.Parameters["step_name"]}".Split('.')[^1]);

        public void Initialize() { }
        /// <summary>
        /// The throw comes before Add is entered, so a failing sender records nothing.
        /// </summary>
        public void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType) => Events.Add(Fails ? throw new IOException(Reason) : analyticsEvent);
        public void OnShareAnalyticsDataValueSet(AnalyticsStatus status) { }
    }
}
