using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>How one module is loaded: from a template, which is that of its class, or from scenes.</summary>
public sealed class LoadingModuleConfig
{
    [Flags]
    public enum Mode
    {
        /// <summary>Loaded when it is first shown, and kept.</summary>
        None = 0,
        LoadOnStart = 2,
        UnloadOnHide = 4,
        All = LoadOnStart | UnloadOnHide,
    }

    readonly string m_name = "";
    readonly Mode m_loadMode = Mode.UnloadOnHide;
    readonly SceneLoadingSettings[] m_scenes = [];
    readonly ModuleShowValidator? m_validator = null;
    readonly AssetModuleInstaller? m_installer = null;

    /// <summary>That of the module's class.</summary>
    public string Name => m_name;
    public Mode LoadMode => m_loadMode;
    public IReadOnlyList<SceneLoadingSettings> Scenes => m_scenes;
    public ModuleAssetReference ModuleRef => field ??= new(m_name);
    public bool IsAssetRefValid => ModuleRef.HasValidKey;
    public bool LoadOnStart => m_loadMode.HasFlag(Mode.LoadOnStart);

    public bool IsCanShow(BaseModule.AbstractArgs? args) => m_validator?.CanShow(args) ?? true;

    /// <summary>Binds what the module adds to the whole game.</summary>
    public void InstallBindings(Container container)
    {
        if (m_validator is not null) container.QueueInject(m_validator);
        m_installer?.InstallBindings(container);
    }
}

/// <summary>A scene of a module.</summary>
public sealed class SceneLoadingSettings
{
    public string Name = "";
    /// <summary>False puts the scene in the place of all that are loaded.</summary>
    public bool IsAdditive = true;
}
