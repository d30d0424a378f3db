using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

/// <summary>The way into the next level of the campaign, and after its end to a quote somewhere else.</summary>
public class EndlessModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] QuotesElsewhere Elsewhere { get; set; } = null!;

    /// <summary>Another quote may be the next one.</summary>
    internal void UpdateQuote() => UpdateNumberText();

    protected override int GetCurrentLevelNumber() => EndlessStorageModel.CurrentLevelNumber;

    protected override void UpdateNumberText()
    {
        if (Elsewhere.Next?.FindQuote() is { } quote) m_levelNumberText.SetText(quote);
        else base.UpdateNumberText();
    }

    protected override void UpdateButtonText(BaseLevelData? levelData)
    {
        if (Elsewhere.Next is null) base.UpdateButtonText(levelData);
        else m_playText.SetText(Terms.Translate("Play"));
    }
}
