/*
 * Offers automatic play on a debug page: the developer sets the properties, then calls a start
 * method, which hands the mode and the settings to IAutoTestModule. The values are copied into a
 * new record at that moment, so a later change doesn't reach a run that is already going. Modes
 * without settings of their own share Start, while the daily task also passes a source of levels
 * and a range of days.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.DebugTools;

public sealed class AutoTestDebugGameController(Container container) : BaseModuleDebugController<AutoTestDebugGame>(container)
{
    public override string DebugName => "Auto Tests";
}

public sealed class AutoTestDebugGame : BaseModuleDebug
{
    const string Common = "AUTO TEST. Common", Daily = "AUTO TEST. Daily Task";

    [Inject] readonly IAutoTestModule m_autoTestModule = null!;

    /// <summary>
    /// While this is off, the check made before a board is solved passes whatever TargetCodeType
    /// says.
    /// </summary>
    [Category(Common), Sort(0)] public bool IsOverrideCodeType { get; set; }
    [Category(Common), Sort(1)] public LevelSegmentationCodeType TargetCodeType { get; set; } = LevelSegmentationCodeType.Unknown;

    [Category(Daily), Sort(1)] public bool UseDailyLocalLevels { get; set; }
    /// <summary>
    /// Both ends count, so two equal dates give one level. With either left empty, local levels are
    /// all played, and otherwise there are none.
    /// </summary>
    [Category(Daily), Sort(2)] public string DailyLevelStartDate { get; set; } = "2025_03_12";
    [Category(Daily), Sort(3)] public string DailyLevelEndDate { get; set; } = "2025_09_07";

    [Category("AUTO TEST. Endless")] public void StartEndlessBundleAutoTest() => Start(ELevelMode.Endless);
    [Category("AUTO TEST. Duel Towers")] public void StartDuelsBundleAutoTest() => Start(ELevelMode.DuelTowers);
    [Category("AUTO TEST. Quote Choice")] public void StartQuoteChoiceBundleAutoTest() => Start(ELevelMode.QuoteChoice);
    [Category("AUTO TEST. Solitaire")] public void StartSolitaireAutoTest() => Start(ELevelMode.SolitaireEvent);
    [Category("AUTO TEST. Monthly")] public void StartMonthlyEventAutoTest() => Start(ELevelMode.MonthlyEvent);
    [Category("AUTO TEST. Thematic For Currency")] public void StartThematicForCurrencyEventBundleTest() => Start(ELevelMode.ThematicForCurrencyEvent);
    [Category("AUTO TEST. Thematics")] public void StartThematicsEventBundleTest() => Start(ELevelMode.ThematicEvent);
    [Category("AUTO TEST. Picture Clues")] public void StartPictureCluesAutoTest() => Start(ELevelMode.PictureClues);

    /// <summary>
    /// The daily record passes nothing to its base, so the override has to be set in the
    /// initializer or it would stay off.
    /// </summary>
    [Category(Daily), Sort(0)]
    public void StartDailyTaskBundleTest() => m_autoTestModule.StartAutoTest(ELevelMode.DailyTask,
        new DailyTaskModeTestData(UseDailyLocalLevels, DailyLevelStartDate, DailyLevelEndDate) { IsOverrideCodeType = IsOverrideCodeType, OverrideCodeType = TargetCodeType });

    [Category("AUTO TEST. Stop test")] public void StopAutoTest() => m_autoTestModule.StopCurrentTest();

    void Start(ELevelMode levelMode) => m_autoTestModule.StartAutoTest(levelMode, new(IsOverrideCodeType, TargetCodeType));
}
