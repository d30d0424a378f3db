using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Binds what a module gives to the whole game, whether it is loaded or not.</summary>
[WrittenAsClassName]
public abstract class AssetModuleInstaller
{
    protected Container Container { get; private set; } = null!;

    public virtual void InstallBindings(Container container) => Container = container;

    protected void BindData<T>() where T : DataModel, new() => DataModel.BindData<T>(Container);
}
