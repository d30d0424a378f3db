using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Plays a level of the campaign that has a deck.</summary>
public sealed class SolitaireEndlessModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartSolitaireEndlessAutoTest>();
    protected override BaseAutoTest CreateSelectorTest() => CreateTest<SelectFieldCellForCardInHandTest>();
    protected override BaseAutoTest CreateSolveTest() => CreateTest<PutCardsInFieldAutoTest>();
}
