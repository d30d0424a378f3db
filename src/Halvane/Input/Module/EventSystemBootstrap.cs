using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Makes an event system for a scene that finds none.</summary>
public sealed class EventSystemBootstrap : Component
{
    /// <summary>The standard module, or the framework's where the settings want that.</summary>
    public static void AddInputModule(Node target)
    {
        target.Add(new StandaloneInputModule());
        HalvaneInputModuleInstallation.Reconcile();
    }

    protected override void OnAwake()
    {
        if (EventSystem.Current is not null || Scene.FindFirst<EventSystem>() is not null) return;
        var events = new Node(nameof(EventSystem)) { new EventSystem() };
        Node.Scene!.Add(events);
        AddInputModule(events);
    }
}
