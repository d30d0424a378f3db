using Zarnock.Engine.Composition;

namespace Zarnock.Game.Screens.Pools;

public sealed class PoolInstaller : Installer
{
    /// <summary>For pools whose first user asks for nothing else.</summary>
    internal PoolSettings m_memoryPoolSettings = new();

    public override void InstallBindings() => Container.BindAll<PoolManager>().WithArguments(m_memoryPoolSettings);
}
