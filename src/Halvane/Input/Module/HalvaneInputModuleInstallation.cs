using Zarnock.Engine;
using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>
/// While <see cref="HalvaneSettings.UseHalvaneInputModule"/> is on, gives every event system a <see cref="HalvaneInputModule"/> in place of its
/// standard one, before it works for the first time. When it goes off, all is as it was.
/// </summary>
public static class HalvaneInputModuleInstallation
{
    /// <summary>A module that was placed by hand isn't ours to destroy.</summary>
    readonly record struct Replacement(StandaloneInputModule Standard, HalvaneInputModule Module, bool CreatedBySettings);

    static readonly List<Replacement> installed = [];
    static TickHandle update;

    public static bool IsReplacingModules { get; private set; }

    internal static void Initialize()
    {
        installed.Clear();
        HalvaneSettings.PointerRoutingChanged -= Reconcile;
        HalvaneSettings.PointerRoutingChanged += Reconcile;
        Reconcile();
    }

    /// <summary>Brings all event systems in line with the setting. Handlers that run meanwhile may change it again.</summary>
    public static void Reconcile()
    {
        if (IsReplacingModules) return;
        IsReplacingModules = true;
        try
        {
            bool isWanted;
            do
            {
                isWanted = HalvaneSettings.UseHalvaneInputModule;
                CoreLoop.Updating.Toggle(ref update, Reconcile, isWanted);
                if (isWanted) Install();
                else Uninstall();
            }
            while (isWanted != HalvaneSettings.UseHalvaneInputModule);
        }
        finally
        {
            IsReplacingModules = false;
        }
    }

    static void Install()
    {
        installed.RemoveAll(static replacement => !EngineObject.Exists(replacement.Module));
        for (var i = 0; i < EventSystem.All.Count; i++)
        {
            var components = EventSystem.All[i].Node.Components;
            for (var j = 0; j < components.Count; j++)
                if (components[j] is StandaloneInputModule { IsActiveAndEnabled: true } standard) Replace(standard);
        }
    }

    static void Replace(StandaloneInputModule standard)
    {
        var module = standard.Node.Components.OfType<HalvaneInputModule>().LastOrDefault();
        var isCreated = module is null;
        if (module is null) standard.Node.Add(module = new() { HideFlags = HideFlags.NotSaved });
        installed.Add(new(standard, module, isCreated));
        module.ConfigureFrom(standard);
        (standard.Enabled, module.Enabled) = (false, true);
    }

    static void Uninstall()
    {
        while (installed is [.., var (standard, module, isCreated)])
        {
            installed.RemoveAt(installed.Count - 1);
            if (EngineObject.Exists(module)) module.Enabled = false;
            if (EngineObject.Exists(standard)) standard.Enabled = true;
            if (isCreated) module.DestroyNow();
        }
    }
}
