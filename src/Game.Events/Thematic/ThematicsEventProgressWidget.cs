using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Screens;

/// <summary>Counts the levels of an event's chapter.</summary>
public sealed class ThematicsEventProgressWidget : BaseQuoteProgressWidget
{
    [Inject] ThematicsEventController ThematicsEventController { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData) =>
        m_progressText.SetText(GetTranslation(ThematicsEventController.GetCurrentLevelInChapter()));
}
