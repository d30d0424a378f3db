/*
 * Supplies automated play with one test that starts this mode and another that goes on to the next
 * level; the shared base classes do the rest.
 */
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartThematicForCurrencyEventModeAutoTest>();

    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextThematicForCurrencyLevelAutoTest>();
}

public sealed class StartNextThematicForCurrencyLevelAutoTest(ThematicForCurrencyEventController books) : BaseNextBookLevelAutoTest(books);
