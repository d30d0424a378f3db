/*
 * Adds scrolling reels to the rules panel and records in the event's storage that it was seen,
 * which QuoteChoiceEventPanel checks before opening it unasked.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceEventInfoPanel : DailyTournamentInfoPanel
{
    [Wired] internal QuoteChoiceLevelGenerationWidget m_generationWidget = null!;

    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_generationWidget.Scroll();
    }

    protected override bool IsPanelShown() => Storage.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Storage.Data.IsInfoPanelShowed = true;
        // Saved at once, so that a restart doesn't bring the rules up again.
        Storage.Save();
    }
}
