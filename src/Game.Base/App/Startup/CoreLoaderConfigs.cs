using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>
/// What the game consists of: its installers, by their classes' names. They run in the order of the list, but components after all others.
/// One that binds something only if nobody did comes after the one that may.
/// </summary>
public sealed class CoreLoaderConfigs : Installer, IOrder
{
    internal string[] m_installers = [];

    public int Order => -100;

    public IReadOnlyList<string> Installers => m_installers;

    /// <exception cref="InvalidDataException">There is none: nothing can start without it.</exception>
    public static CoreLoaderConfigs Load() => Resources.Load<CoreLoaderConfigs>(nameof(CoreLoaderConfigs))
        ?? throw new InvalidDataException("The content lacks the list of the game's parts.");

    public override void InstallBindings()
    {
        Container.Bind<CoreLoaderConfigs>().From(this);
        foreach (var type in Find(components: false)) ((IInstaller)Container.Create(type)).InstallBindings();
    }

    public IEnumerable<ITemplate> GetActiveTemplateInstallers() => Find(components: true).Select(type => new InstallerTemplate(type));

    IEnumerable<Type> Find(bool components) =>
        m_installers.Select(GameTypes.Find<IInstaller>).Where(type => type.IsAssignableTo(typeof(ComponentInstaller)) == components);

    /// <summary>A node for an installer that is a component.</summary>
    sealed class InstallerTemplate(Type type) : ITemplate, IOrder
    {
        readonly Component m_installer = (Component)Activator.CreateInstance(type, nonPublic: true)!;

        public Type ComponentType => type;
        public int Order => m_installer is IOrder order ? order.Order : 0;

        public Component Create()
        {
            _ = new Node(type.Name) { m_installer };
            return m_installer;
        }
    }
}
