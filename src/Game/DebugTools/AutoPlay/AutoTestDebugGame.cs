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
    const string Common = "AUTO TEST. Common";

    [Inject] readonly IAutoTestModule m_autoTestModule = null!;

    [Category(Common), Sort(0)] public bool IsOverrideCodeType { get; set; }
    [Category(Common), Sort(1)] public LevelSegmentationCodeType TargetCodeType { get; set; } = LevelSegmentationCodeType.Unknown;

    [Category("AUTO TEST. Endless")] public void StartEndlessBundleAutoTest() => Start(ELevelMode.Endless);
    [Category("AUTO TEST. Monthly")] public void StartMonthlyEventAutoTest() => Start(ELevelMode.MonthlyEvent);

    [Category("AUTO TEST. Stop test")] public void StopAutoTest() => m_autoTestModule.StopCurrentTest();

    void Start(ELevelMode levelMode) => m_autoTestModule.StartAutoTest(levelMode, new(IsOverrideCodeType, TargetCodeType));
}
