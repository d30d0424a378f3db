/*
 * Plugs this event's own auto tests, for starting the mode and for the next level, into the shared
 * level-mode test behaviour.
 */
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartQuoteChoiceModeAutoTest>();
    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextLevelQuoteChoiceModeAutoTest>();
}
