/*
 * Starts two flows side by side: a routine that plays the splash screen, and LoadApp, which does
 * the work and moves the progress from 0.25 through 0.55 to 1. They share the two screens: the
 * routine tells the loading screen whether it is covered, and watches its node to know when a
 * skipped splash may end. The order in LoadApp matters, as each stage is awaited before the next
 * begins.
 */
using System.Collections;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Brings the game from its first picture to its first screen: all steps of the start, then the modules, then the game's own scene.</summary>
public sealed class CoreLoader : Component
{
    static CoreLoader? s_instance;

    [Wired] internal SplashScreenController m_splashScreenController = null!;
    [Wired] internal LoadingScreenController m_loadingScreenController = null!;

    [Inject] IWaitersController WaitersController { get; set; } = null!;
    [Inject] AppSubLoadersController SubLoadersController { get; set; } = null!;
    [Inject] List<IAppPostLoadInit> AppPostLoading { get; set; } = null!;
    [Inject] IAppLoadingProgress AppLoadingProgress { get; set; } = null!;
    [Inject] SceneLoader SceneLoader { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] LoadingReport Report { get; set; } = null!;

    /// <summary>
    /// Both screens are checked because either may outlast the other: the splash can still play
    /// when loading is done. False as long as no loader has started.
    /// </summary>
    internal static bool IsOver => Exists(s_instance) && !s_instance.m_splashScreenController.Node.ActiveSelf && !s_instance.m_loadingScreenController.Node.ActiveSelf;

    internal static bool IsSplashShown => Exists(s_instance) && s_instance.m_splashScreenController.Node.ActiveSelf;

    static bool UseLoadingsLogo => GameSettings.Get<LoadingLogoConfig>().UseLoadingsLogo;

    protected override void OnStart()
    {
        // The first loader outlives its scene, so a second one, such as when that scene is loaded
        // again, removes itself before it starts any work.
        if (Exists(s_instance))
        {
            Node.Destroy();
            return;
        }
        s_instance = this;
        Node.OutliveScene();
        StartRoutine(ShowSplashScreen());
        LoadApp(DestroyToken).Forget();
    }

    IEnumerator ShowSplashScreen()
    {
        if (UseLoadingsLogo)
        {
            m_splashScreenController.Initialize();
            // Whoever doesn't want to watch presses anything, and is in the menu as soon as there is one.
            var isWatched = true;
            // A press is remembered, since isWatched never turns true again. Pressed during
            // loading, the splash stays until the loading screen's node is inactive; pressed after
            // that, it ends at once.
            while (m_splashScreenController.IsShow && (isWatched || m_loadingScreenController.Node.ActiveSelf))
            {
                m_loadingScreenController.IsCovered = m_splashScreenController.CoversAll;
                yield return null;
                isWatched &= !InputState.Current.WentDownAnywhere;
            }
        }
        // Reached also when the splash is switched off or cut short, so that the loading screen is
        // not left marked as covered.
        m_loadingScreenController.IsCovered = false;
        m_splashScreenController.DeInitialize();
    }

    async Task LoadApp(CancellationToken token)
    {
        Report.ReportScreen("0");
        SignalBus.TryFire(new LoadingScreenStateChangedSignal(LoadingScreenState.Started));
        m_loadingScreenController.Initialize(UseLoadingsLogo);

        SetProgress(0.25f);
        // Something to see comes before all work.
        await Wait.EndOfFrame(token);
        WaitersController.AskToRetry = m_loadingScreenController.AskToRetry;
        await WaitersController.GetWaitersLoader().Execute(token);
        // Stops a destroyed loader here even if the command returned normally after the
        // cancellation.
        token.ThrowIfCancellationRequested();

        SetProgress(0.55f);
        var subLoaders = SubLoadersController.GetLoader();
        // Sub-loaders that are half done give 0.55 + 0.45 * 0.5 = 0.775. The subscription ends
        // with the run, so later changes can't move the bar.
        using (SubLoadersController.LoadingProgress.Subscribe(progress => SetProgress(0.55f + 0.45f * progress))) await subLoaders.Execute(token);
        SubLoadersController.Dispose();
        token.ThrowIfCancellationRequested();

        // One step that fails must not keep the player out of the game.
        foreach (var step in AppPostLoading.InOrder()) Log.Try(step.PostLoadInit);
        Report.ReportScreen("1");
        SetProgress(1);
        await LoadingComplete();
    }

    void SetProgress(float progress)
    {
        GameHost.Current.Hurry();
        m_loadingScreenController.ChangeProgress(progress);
        AppLoadingProgress.ChangeProgress(progress);
    }

    async Task LoadingComplete()
    {
        if (Scene.Find(GameScenes.Start) is { } start)
        {
            // The game's scene is loaded beside the start scene before that one is unloaded,
            // unless it is there already. This node survives the unloading because OnStart made it
            // outlive its scene.
            if (Scene.Find(GameScenes.Game) is null) await SceneLoader.Load(GameScenes.Game, additive: true);
            start.Unload();
            await Wait.NextFrame();
        }
        HideLoading();
        // Comes after HideLoading, so listeners are called when the Completed signal has already
        // been fired.
        AppLoadingProgress.LoadCompleted();
    }

    void HideLoading()
    {
        m_loadingScreenController.DeInitialize();
        m_splashScreenController.MakeWay();
        SignalBus.TryFire(new LoadingScreenStateChangedSignal(LoadingScreenState.Completed));
    }
}
