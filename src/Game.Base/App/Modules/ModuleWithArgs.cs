namespace Zarnock.Game.App;

/// <summary>A module that is shown with arguments of its own class.</summary>
public class ModuleWithArgs<T> : Module where T : BaseModule.AbstractArgs
{
    /// <summary>Null while it is hidden.</summary>
    public T? Args { get; private set; }

    protected virtual T? CreateDefaultModuleArgs() => null;

    protected sealed override AbstractArgs? CreateDefaultArgs() => CreateDefaultModuleArgs();

    protected override void OnShow()
    {
        base.OnShow();
        Args = (T?)BaseArgs;
    }

    protected override void OnHide()
    {
        Args = null;
        base.OnHide();
    }
}
