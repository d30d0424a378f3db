/*
 * Offers a debug command that resets lasting purchases through IInAppDebug; CustomInAppManager
 * implements that with an empty method, so there the command changes nothing.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Services;

public sealed class InAppDebugGame : BaseModuleDebug
{
    [Inject] readonly IInAppDebug m_inAppDebug = null!;

    [Category("In App Module")]
    public void ResetNoAds() => m_inAppDebug.ResetAllNonConsumableProducts();
}

sealed class InAppDebugGameController(Container container) : BaseModuleDebugController<InAppDebugGame>(container)
{
    public override string DebugName => "In App Module";
}
