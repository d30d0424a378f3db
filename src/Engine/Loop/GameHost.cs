using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Loop;

/// <summary>
/// Runs the game: its clocks, its loop, its main thread. The same loop serves a window and, stepped by hand with a manual clock, a test.
/// </summary>
public sealed class GameHost : IDisposable
{
    static GameHost? s_current;

    readonly IPlatform? m_platform;
    readonly MainThreadContext m_context = new();
    readonly SynchronizationContext? m_previousContext = SynchronizationContext.Current;

    /// <summary>Makes the calling thread the main thread. One host lives at a time.</summary>
    public GameHost(TimeProvider? clock = null, IPlatform? platform = null)
    {
        if (s_current is not null) throw new InvalidOperationException("Another host is still running.");
        s_current = this;
        m_platform = platform;
        Time = new GameTime(clock ?? (platform is null ? new ManualClock() : TimeProvider.System));
        Waits = new FrameWaits(Time);
        Loop = new FrameLoop(Time, Waits, () => m_platform?.PumpEvents(this), Render);
        SynchronizationContext.SetSynchronizationContext(m_context);
    }

    /// <summary>The host of this process.</summary>
    public static GameHost Current => s_current ?? throw new InvalidOperationException("No host is running.");

    public GameTime Time { get; }
    public FrameLoop Loop { get; }
    internal FrameWaits Waits { get; }

    /// <summary>True when the game goes to the background, false when it comes back.</summary>
    public Hook<bool> PauseChanged { get; } = new();
    public Hook<bool> FocusChanged { get; } = new();
    /// <summary>The game is about to end. Work begun now is still finished.</summary>
    public Hook Quitting { get; } = new();

    public bool IsPaused { get; private set; }
    public bool IsFocused { get; private set; } = true;
    public bool IsQuitting { get; private set; }

    public bool IsMainThread => m_context.IsCurrentThread;

    /// <summary>Runs something on the main thread in one of the next frames, never at once. Any thread may call it.</summary>
    public void Post(Action action) => m_context.Post(static a => ((Action)a!)(), action);

    /// <summary>Lets the other layers set themselves up, stage by stage.</summary>
    public void Start(params IEnumerable<StartHook> hooks)
    {
        foreach (var hook in hooks.OrderBy(h => h.Stage)) hook.Run();
    }

    /// <summary>Runs one frame. With a manual clock, so many seconds after the last.</summary>
    public void Step(double seconds = 1 / 60d)
    {
        if (Time.Clock is ManualClock manual)
        {
            Background.Finish(m_context);
            manual.Advance(TimeSpan.FromSeconds(seconds));
        }
        Time.BeginFrame();
        Loop.Run();
    }

    /// <summary>Runs frames until the game has quit and its pending work is done.</summary>
    public void Run()
    {
        while (!IsQuitting || Background.IsBusy) Step();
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
        FocusChanged.Run(focused);
    }

    /// <summary>Ends the game after this frame. It is paused first, as when it goes to the background.</summary>
    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        SetPaused(true);
        Quitting.Run();
    }

    public void Dispose()
    {
        if (s_current != this) return;
        Scene.UnloadAll();
        m_platform?.Dispose();
        SynchronizationContext.SetSynchronizationContext(m_previousContext);
        s_current = null;
    }

    internal void PumpPosts() => m_context.Pump();

    void Render()
    {
        Loop.FrameRendering.Run();
        if (m_platform is null) Loop.CameraRendering.Run();
        else m_platform.Present(Loop.CameraRendering.Run);
    }
}
