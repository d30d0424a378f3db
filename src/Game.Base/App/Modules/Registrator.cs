using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Makes a module known for as long as its container lives.</summary>
sealed class Registrator : IDisposable
{
    readonly Container m_container;
    readonly ModulesController m_controller;

    public Registrator(Container container, ModulesController controller)
    {
        (m_container, m_controller) = (container, controller);
        controller.AddModuleFromContainer(container);
    }

    public void Dispose() => m_controller.RemoveModule(m_container);
}
