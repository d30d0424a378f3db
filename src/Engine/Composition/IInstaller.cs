namespace Zarnock.Engine.Composition;

/// <summary>Tells a container what a part of the program consists of.</summary>
public interface IInstaller
{
    void InstallBindings();
}
