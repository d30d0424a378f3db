/*
 * Holds the automatic run through an event level: two tests that collect a reward, which differ in
 * the panel they are closed over, and the behaviour that queues them among the others.
 */
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Solitaire;

public sealed class CollectSolitaireStartLevelRewardAutoTest : BaseCollectSolitaireRewardAutoTest<SolitaireStartLevelRewardPanel>;

public sealed class CollectSolitaireTutorialCompleteRewardAutoTest : BaseCollectSolitaireRewardAutoTest<SolitaireTutorialCompleteRewardPanel>;

public sealed class SolitaireModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartSolitaireModeAutoTest>();

    /// <summary>
    /// The start gift is collected before cards are put on the board, and the tutorial reward after
    /// the test that starts the next level; AfterLevel is spliced in last.
    /// </summary>
    public override BaseAutoTest[] FillQueue() =>
    [
        CreateStartModeTest(), CreateTest<CollectSolitaireStartLevelRewardAutoTest>(), CreateTest<HideAnnouncerAutoTest>(), CreateTest<CheckTutorialAutoTest>(),
        CreateTest<CheckSegmentationCodeTypeAutoTest>().Expecting(Data), CreateTest<ChangeFieldSizeAutoTest>(), CreateTest<PutCardsInFieldAutoTest>(),
        CreateTest<StartNextSolitaireLevelAutoTest>(), CreateTest<CollectSolitaireTutorialCompleteRewardAutoTest>(), .. AfterLevel,
    ];
}
