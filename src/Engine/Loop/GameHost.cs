using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Loop;

/// <summary>
/// Runs the game: its clocks, its loop, its main thread. The same loop serves a window and, stepped by hand with a manual clock, a test.
/// </summary>
public sealed class GameHost : IDisposable
{
    /// <summary>How long quitting waits for work that does not end.</summary>
    const double QuitLimit = 10;

    /// <summary>Seconds. To close a window also ends the program, which the system tells by itself.</summary>
    const double SameClick = 0.5;
    /// <summary>Seconds. What takes longer waits for something else, perhaps for the player.</summary>
    const double HurryTime = 0.25;

    static GameHost? s_current;

    readonly MainThreadContext m_context = new();
    readonly Action m_beforeCamera;
    readonly SynchronizationContext? m_previousContext = SynchronizationContext.Current;
    readonly FrameList<Routine> m_routines = new(static r => r.Step());
    readonly FrameObservers m_observers;
    readonly List<Task> m_beforeQuit = [];
    double m_closingHeld = double.NegativeInfinity;
    bool m_isStepping;
    double m_lastInput, m_hurriedUntil;

    /// <summary>Makes the calling thread the main thread. One host lives at a time.</summary>
    public GameHost(TimeProvider? clock = null, IPlatform? platform = null)
    {
        if (s_current is not null) throw new InvalidOperationException("Another host is still running.");
        s_current = this;
        Platform = platform ?? new HeadlessPlatform();
        // What is built before the first picture is laid out for the window, too.
        UiScreen.PixelSize = new(Platform.Window.PixelSize.X, Platform.Window.PixelSize.Y);
        Time = new GameTime(clock ?? (platform is null ? new ManualClock() : new RealClock()));
        if (platform is not null) Time.MaximumDelta = 1 / 3f;
        Waits = new FrameWaits(Time);
        Loop = new FrameLoop(this);
        RandomSource.Shared.Seed(Time.UtcNow.Ticks.GetHashCode());
        m_beforeCamera = Loop.CameraRendering.Run;
        m_context.Posted = Platform.Wake;
        LowMemory.Add(TypeNotes.Forget);

        SynchronizationContext.SetSynchronizationContext(m_context);
        TaskScheduler.UnobservedTaskException += LogUnobserved;
        m_observers = new FrameObservers(Time);
        ObservableSystem.DefaultFrameProvider = m_observers;
        ObservableSystem.DefaultTimeProvider = Time.GameClock;
        ObservableSystem.RegisterUnhandledExceptionHandler(static e => Log.Exception(e));
    }

    /// <summary>The host of this process.</summary>
    public static GameHost Current => s_current ?? throw new InvalidOperationException("No host is running.");

    /// <summary>The window, the clipboard and whatever else belongs to the desktop. Headless by default.</summary>
    public IPlatform Platform { get; }

    public GameTime Time { get; }
    public FrameLoop Loop { get; }
    internal FrameWaits Waits { get; }

    /// <summary>True when the game goes to the background, false when it comes back.</summary>
    public Hook<bool> PauseChanged { get; } = new();
    public Hook<bool> FocusChanged { get; } = new();
    /// <summary>The game is about to end. Work begun now is still finished.</summary>
    public Hook Quitting { get; } = new();
    /// <summary>Everything has ended. What belongs to the whole process goes back to its beginnings, for the next host.</summary>
    public Hook Ended { get; } = new();
    /// <summary>The machine runs short of memory, or the player has gone: whatever can be made anew should go.</summary>
    public Hook LowMemory { get; } = new();

    public bool IsPaused { get; private set; }
    public bool IsFocused { get; private set; } = true;
    public bool IsQuitting { get; private set; }

    /// <summary>Seconds for which the player has touched nothing.</summary>
    public double SinceInput => Time.UnscaledNow - m_lastInput;

    public bool IsMainThread => m_context.IsCurrentThread;

    /// <summary>Runs something on the main thread in one of the next frames, never at once. Any thread may call it.</summary>
    public void Post(Action action) => m_context.Post(static a => ((Action)a!)(), action);

    /// <summary>
    /// How many seconds may pass before anything happens by itself, up to a limit. Whoever looks every frame whether something has come
    /// true is not asked, and looks as late as the limit says.
    /// </summary>
    public double UntilNext(double most)
    {
        if (IsQuitting || m_context.HasPosts || Background.IsBusy) return 0;
        var ticks = GameTime.ToTicks(most);
        ticks = Waits.UntilNext(Time.GameClock.UntilNext(Time.UnscaledClock.UntilNext(ticks)));
        return Math.Max(Tweens.UntilNext(ticks / (double)TimeSpan.TicksPerSecond), 0);
    }

    /// <summary>True while the frames follow each other without waiting for the screen.</summary>
    internal bool IsHurried => Time.RealNow < m_hurriedUntil;

    /// <summary>What begins now takes many frames, and next to no time in each: for a moment none of them waits for the screen.</summary>
    public void Hurry() => m_hurriedUntil = Time.RealNow + HurryTime;

    /// <summary>Lets the other layers set themselves up, stage by stage.</summary>
    public void Start(params IEnumerable<StartHook> hooks)
    {
        foreach (var hook in hooks.OrderBy(h => h.Stage)) hook.Run();
    }

    /// <summary>Runs one frame. With a manual clock, so many seconds after the last, and with all background work done before it.</summary>
    public void Step(double seconds = 1 / 60d)
    {
        if (m_isStepping) throw new InvalidOperationException("A frame is already running.");
        m_isStepping = true;
        try
        {
            if (Time.Clock is ManualClock manual)
            {
                Background.Finish(m_context);
                manual.Advance(TimeSpan.FromSeconds(seconds));
            }
            Time.BeginFrame();
            Loop.Run();
        }
        finally
        {
            m_isStepping = false;
        }
    }

    /// <summary>Runs frames until the game has quit and its pending work is done. False when some of it failed.</summary>
    public bool Run()
    {
        while (!IsQuitting) Step();
        return RunToEnd();
    }

    /// <summary>
    /// Quits, finishes the pending work and ends the host, all before it returns. For whoever learns in the midst of a frame that this frame
    /// can't go on: it must not be returned to. False when some of the work failed.
    /// </summary>
    internal bool QuitAtOnce()
    {
        m_isStepping = false;
        Quit();
        var isDone = RunToEnd();
        Dispose();
        return isDone;
    }

    bool RunToEnd()
    {
        var limit = Time.RealNow + QuitLimit;
        do Step();
        while (HasPendingWork && Time.RealNow < limit);
        if (HasPendingWork) Log.Error("Quit before all pending work was done.");
        // All are looked at: an error that nobody has looked at would be told again, by whatever game runs then.
        var failed = m_beforeQuit.FindAll(static t => t.Exception is not null);
        return !HasPendingWork && failed.Count == 0;
    }

    /// <summary>Runs something that waits for frames, stepping until it is done.</summary>
    public void Run(Func<Task> action, int frameLimit = 10_000)
    {
        var task = action();
        for (var frame = 0; !task.IsCompleted; frame++)
        {
            if (frame == frameLimit) throw new TimeoutException($"Not done after {frameLimit} frames.");
            Step();
        }
        task.GetAwaiter().GetResult();
    }

    public void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        PauseChanged.Run(paused);
    }

    public void SetFocused(bool focused)
    {
        if (IsFocused == focused) return;
        IsFocused = focused;
        // The player may have travelled meanwhile, and .NET asks for the time zone only once.
        if (focused) TimeZoneInfo.ClearCachedData();
        FocusChanged.Run(focused);
    }

    /// <summary>Asked when the player closes the window. Who answers true has something to say first, and quits by itself.</summary>
    public List<Func<bool>> HoldsClosing { get; } = [];

    /// <summary>The player closes the window.</summary>
    public void Close()
    {
        if (IsQuitting || Time.RealNow < m_closingHeld + SameClick) return;
        if (HoldsClosing.Exists(static holds => holds())) m_closingHeld = Time.RealNow;
        else Quit();
    }

    /// <summary>Ends the game once its pending work is done. It is paused first, as when it goes to the background.</summary>
    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        SetPaused(true);
        Quitting.Run();
    }

    /// <summary>
    /// Makes quitting wait for something, which tells by itself why it fails. <see cref="Background"/> work is waited for anyway.
    /// </summary>
    public void FinishBeforeQuit(Task work)
    {
        m_beforeQuit.RemoveAll(static t => t.IsCompletedSuccessfully);
        m_beforeQuit.Add(work);
    }

    public void Dispose()
    {
        if (s_current != this) return;
        Scene.Reset();
        Lifecycle.Reset();
        ProjectContext.Reset();
        Background.Finish(m_context);
        Ended.Run();
        UiScreen.PixelsPerUnit = null;
        UiScreen.PixelSize = UiScreen.ReferenceSize;
        Platform.Dispose();
        TaskScheduler.UnobservedTaskException -= LogUnobserved;
        SynchronizationContext.SetSynchronizationContext(m_previousContext);
        s_current = null;
    }

    internal Routine StartRoutine(Routine routine)
    {
        if (routine.Step()) m_routines.Add(routine);
        return routine;
    }

    internal void PumpEvents()
    {
        Platform.PumpEvents(this);
        if (InputState.Current.Events.Count > 0) m_lastInput = Time.UnscaledNow;
    }

    internal void ResumeWaits()
    {
        m_context.Pump();
        Time.GameClock.RunTimers();
        Time.UnscaledClock.RunTimers();
        Waits.ResumeFrame();
        m_routines.Run();
        m_observers.Run();
    }

    internal void Render()
    {
        Loop.FrameRendering.Run();
        Platform.Present(m_beforeCamera);
    }

    internal void EndFrame()
    {
        Waits.ResumeEndOfFrame();
        Loop.EndOfFrame.Run();
        Lifecycle.DestroyPending();
    }

    bool HasPendingWork => Background.IsBusy || m_context.HasPosts || m_beforeQuit.Exists(static t => !t.IsCompleted);

    static void LogUnobserved(object? sender, UnobservedTaskExceptionEventArgs args)
    {
        args.SetObserved();
        foreach (var error in args.Exception.InnerExceptions) Log.Exception(error);
    }
}
