using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.DebugTools;

public sealed class LevelModeTestBehaviourFactory(Container container)
{
    /// <summary>Null for a mode that can't play itself.</summary>
    public ILevelModeTestBehaviour? CreateTestBehaviour(ELevelMode levelMode) => container.Resolve<LevelModes>()[levelMode].AutoPlay?.Invoke(container);
}

public sealed class EndlessModeTestBehaviour(EndlessModeProvider modeProvider) : BaseLevelModeTestBehaviour
{
    bool HasCards => modeProvider.GetEndlessMode() == ELevelMode.SolitaireEndless;

    protected override BaseAutoTest CreateStartModeTest() => HasCards ? CreateTest<StartSolitaireEndlessAutoTest>() : CreateTest<StartEndlessModeAutoTest>();

    protected override BaseAutoTest CreateSelectorTest() => HasCards ? CreateTest<SelectFieldCellForCardInHandTest>() : base.CreateSelectorTest();

    protected override BaseAutoTest CreateSolveTest() => HasCards ? CreateTest<PutCardsInFieldAutoTest>() : base.CreateSolveTest();
}

public sealed class MonthlyEventModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartMonthlyEventLevelAutoTest>();
}

public sealed class PictureCluesModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartPictureCluesModeAutoTest>();
}

public sealed class ThematicsModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartThematicsEventModeAutoTest>();
    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextThematicsLevelAutoTest>();
}
