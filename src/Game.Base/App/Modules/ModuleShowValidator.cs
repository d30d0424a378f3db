/*
 * Lets a module's settings refuse to show it, with the arguments cast to the module's own class
 * where it has one.
 */
namespace Zarnock.Game.App;

/// <summary>Decides whether a module may be shown now.</summary>
[WrittenAsClassName]
public abstract class ModuleShowValidator
{
    public abstract bool CanShow(BaseModule.AbstractArgs? args = null);
}

public abstract class ModuleShowValidatorArgs<T> : ModuleShowValidator where T : BaseModule.AbstractArgs
{
    /// <summary>
    /// Null passes the cast, so CanShowArgs has to accept it; arguments of another class throw.
    /// </summary>
    public sealed override bool CanShow(BaseModule.AbstractArgs? args = null) => CanShowArgs((T?)args);

    protected abstract bool CanShowArgs(T? args);
}
