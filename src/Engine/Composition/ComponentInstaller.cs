using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>An installer that sits on a context's node and can bind what it finds there.</summary>
public abstract class ComponentInstaller : Component, IInstaller
{
    [Inject] protected Container Container { get; private set; } = null!;

    public abstract void InstallBindings();
}
