using Zarnock.Engine.Composition;

namespace Zarnock.Game.DebugTools;

/// <summary>Hands the debug console a page that takes what it needs through its constructor.</summary>
public sealed class DebugToolsInitializer<TPanel>(Container container) : IInitializable where TPanel : class
{
    public void Initialize() => container.Resolve<OptionsService>().AddContainer(container.TryResolve<TPanel>() ?? container.Create<TPanel>());
}

public static class DebugPanelBindings
{
    /// <summary>Adds any object's public options and actions to the debug console, if there is one.</summary>
    public static void BindDebugPanel<TPanel>(this Container container) where TPanel : class
    {
        if (DebugSettings.IsEnabled) container.BindInterfaces<DebugToolsInitializer<TPanel>>().From(new DebugToolsInitializer<TPanel>(container));
    }
}
