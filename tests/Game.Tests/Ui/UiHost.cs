using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Ui;

/// <summary>A game that has nothing but its panels, and notes what went wrong.</summary>
sealed class UiHost : IDisposable
{
    static UiHost()
    {
        Folders.Content = Path.Combine(AppContext.BaseDirectory, "content");
        AssetCatalog.OpenPack();
        var types = typeof(UiHost).Assembly.GetTypes().Where(t => !t.IsAbstract).ToArray();
        UIPanelsGuidUtils.Add(UIPanels.Publish(
            types.Where(t => t.IsAssignableTo(typeof(AbstractUiPanel))), types.Where(t => t.IsAssignableTo(typeof(ITemplate<AbstractUiPanel>)))));
    }

    public UiHost()
    {
        Log.Written += Note;
        Game.Start([.. Halvane.HalvaneStart.Hooks, .. Halvane.GlyphoraStart.Hooks]);
        ProjectContext.Installing += context => context.Installers.Add(new UIInstaller());
        Container = ProjectContext.Start().Container;
        new Scene("Test");
        Ui = Container.Resolve<UIManager>();
    }

    public GameHost Game { get; } = new();
    public Container Container { get; }
    public UIManager Ui { get; }
    public List<string> Errors { get; } = [];

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }

    public void Dispose()
    {
        Game.Dispose();
        Log.Written -= Note;
    }

    void Note(LogEntry entry)
    {
        if (entry.Severity != LogSeverity.Log) Errors.Add(entry.Message);
    }
}
