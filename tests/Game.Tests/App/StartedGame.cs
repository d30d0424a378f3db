using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

/// <summary>The whole game, without a window, a network or a clock that runs by itself.</summary>
sealed class StartedGame : IDisposable
{
    readonly TestFolder? m_ownFolder;
    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;

    /// <param name="folder">What an earlier start has saved.</param>
    /// <param name="bindings">Adds to what the game consists of.</param>
    /// <param name="features">The keys of the shipped remote values that the game gets.</param>
    public StartedGame(TestFolder? folder = null, bool isOnline = true, Action<Container>? bindings = null, string[]? features = null)
    {
        if (folder is null) m_ownFolder = new TestFolder();
        Folders.Content = Path.Combine(AppContext.BaseDirectory, "content");
        Log.Written += Listen;
        Host = new GameHost();
        WebCall.Handler = Server = new LocalServer { IsOnline = isOnline, Features = features ?? [] };
        try
        {
            GameStart.Run(Host, new LocalServicesInstaller(), new LearnedLessons(except: []), new Additions(bindings));
        }
        catch
        {
            Dispose();
            throw;
        }
        Container.Resolve<IAppLoadingProgress>().LoadingCompleted += () => IsLoaded = true;
    }

    public GameHost Host { get; }
    public LocalServer Server { get; }
    public Container Container => ProjectContext.Instance.Container;
    public bool IsLoaded { get; private set; }

    /// <summary>What went wrong.</summary>
    public List<string> Errors { get; } = [];

    public List<string> Warnings { get; } = [];

    /// <summary>Lets the game run until the player can begin.</summary>
    public void UntilMenu() => Until(() => CoreLoader.IsOver && Scene.FindFirst<EndlessModeStartButtonWidget>()?.IsWithinReach() == true);

    /// <summary>Ends the game as by its window's button.</summary>
    public void Quit()
    {
        Host.Quit();
        Host.Run();
    }

    /// <summary>Lets the game run until something has come about.</summary>
    public void Until(Func<bool> condition, int frames = 1000)
    {
        for (; !condition(); frames--)
        {
            if (frames == 0) throw new TimeoutException($"It did not come about. {string.Join('\n', Errors)}");
            Host.Step();
        }
    }

    /// <summary>Lets the game run until an answer is there.</summary>
    public T Get<T>(Func<Task<T>> ask)
    {
        var answer = ask();
        Until(() => answer.IsCompleted);
        return answer.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        Host.Dispose();
        WebCall.Handler = m_previousHandler;
        Log.Written -= Listen;
        m_ownFolder?.Dispose();
    }

    void Listen(LogEntry entry)
    {
        if (entry.Severity == LogSeverity.Log) return;
        lock (Errors) (entry.Severity == LogSeverity.Warning ? Warnings : Errors).Add(entry.Message);
    }

    sealed class Additions(Action<Container>? bindings) : Installer
    {
        public override void InstallBindings() => bindings?.Invoke(Container);
    }
}
