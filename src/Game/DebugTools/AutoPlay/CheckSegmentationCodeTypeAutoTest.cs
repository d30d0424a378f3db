using Zarnock.Game.Play;

namespace Zarnock.Game.DebugTools;

// What is tried on every board before it is solved.

/// <summary>Where the run asks for a kind of mask and the level has one of that kind, it must be the one that is played.</summary>
public sealed class CheckSegmentationCodeTypeAutoTest : BaseAutoTest
{
    BaseLevelModeTestData m_data = new();

    public CheckSegmentationCodeTypeAutoTest Expecting(BaseLevelModeTestData data)
    {
        m_data = data;
        return this;
    }

    public override Task<bool> RunTest(CancellationToken token) => Task.FromResult(
        !m_data.IsOverrideCodeType
        || LevelDataProvider.CurrentData?.GetCurrentLevelVariant() is not { } level
        || level.CurrentCodeType == m_data.OverrideCodeType
        || !level.GetSegmentationCodeTypes().Contains(m_data.OverrideCodeType)
        || Report(false, $"The level is played as {level.CurrentCodeType}, not as {m_data.OverrideCodeType}."));
}
