using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Tests.Screens;

/// <summary>The game at its menu, with an empty canvas above it for parts of screens.</summary>
sealed class ScreenHost : IDisposable
{
    readonly Node m_canvas = new("Parts") { new Canvas { SortingOrder = 50 }, new CanvasRaycaster() };

    public ScreenHost(int level = 9)
    {
        Game.Until(() => Game.IsLoaded && Scene.FindFirst<EndlessModeStartButtonWidget>()?.IsWithinReach() == true);
        SetLevel(level);
        Scene.Active.Add(m_canvas);
    }

    public StartedGame Game { get; } = new();

    public T Get<T>() where T : class => Game.Container.Resolve<T>();

    public void SetLevel(int level) => Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value = level - 1;

    /// <summary>Gives everything on a node its services, and lets it wake.</summary>
    public void Show(Node node)
    {
        foreach (var component in node.FindAllBelow<Component>(inactive: true)) Game.Container.Inject(component);
        m_canvas.Add(node);
        Wait(0.05);
    }

    public void Wait(double seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++) Game.Host.Step();
    }

    public void Dispose() => Game.Dispose();
}
