using Zarnock.Engine.Composition;

namespace Zarnock.Game.DebugTools;

/// <summary>Publishes a page that needs nothing but to be made.</summary>
public sealed class DebugPage<TPage>(Container container) : BaseModuleDebugController<TPage>(container) where TPage : BaseModuleDebug, new()
{
    public override string DebugName => typeof(TPage).Name;
}
