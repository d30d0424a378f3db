using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Thematic;

/// <summary>Counts the levels of an event's chapter.</summary>
public sealed class ThematicsEventProgressWidget : BaseQuoteProgressWidget
{
    [Inject] ThematicsEventController ThematicsEventController { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData) =>
        m_progressText.SetText(GetTranslation(ThematicsEventController.GetCurrentLevelInChapter()));
}
