namespace Zarnock.Engine.Composition;

/// <summary>An installer that is a plain object: made in code or read from the settings.</summary>
public abstract class Installer : IInstaller
{
    [Inject] protected Container Container { get; private set; } = null!;

    public abstract void InstallBindings();
}
