/*
 * Holds the settings of the game's modules, which are read from the content, and binds the
 * services that load, keep and show them. Without that content the game can't go on, so Load
 * throws.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>The modules of the game, in the order in which they load, and the one that it opens with.</summary>
public sealed class LoaderConfigs : Installer, IOrder
{
    readonly string m_mainModule = "";
    readonly LoadingModuleConfig[] m_configs = [];

    public int Order => -50;

    public IReadOnlyList<LoadingModuleConfig> Configs => m_configs;
    /// <summary>
    /// Null when no settings bear that name; the start then shows no module.
    /// </summary>
    public LoadingModuleConfig? MainModuleConfig => Array.Find(m_configs, config => config.Name == m_mainModule);

    /// <summary>
    /// The content is found by this class's name, so renaming the class changes what is looked up.
    /// </summary>
    public static LoaderConfigs Load() => Resources.Load<LoaderConfigs>(nameof(LoaderConfigs))
        ?? throw new InvalidDataException("The content lacks the list of the game's modules.");

    public override void InstallBindings()
    {
        Container.Bind<LoaderConfigs>().From(this);
        Container.Bind<ModulesController>();
        Container.Bind<ModulesContainer>();
        Container.Bind<ModulesLoader>();
        foreach (var config in m_configs) config.InstallBindings(Container);
    }
}
