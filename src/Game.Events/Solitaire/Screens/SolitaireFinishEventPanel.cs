/*
 * Lets the shared finish panel close a run of the card event. It supplies the closer, the run's
 * data and the choice about pictures, and CloseEvent does the closing.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireFinishEventPanel : BaseBookFinishEventPanel
{
    [Inject] SolitaireEventController Books { get; set; } = null!;
    [Inject] SolitaireEventForceFinishProcess FinishProcess { get; set; } = null!;
    [Inject] SolitaireDataProvider DataProvider { get; set; } = null!;

    protected override BaseBookCloser Closer => FinishProcess;
    /// <summary>
    /// Without finish data the answer is no.
    /// </summary>
    protected override bool TakesPictures => DataProvider.GetForcedFinishEventData(EventName)?.ClearPictures == true;

    protected override ThematicsEventLevelInfoData? GetBookEventData() => Books.GetEventData(EventName, EventId);

    protected override void CloseEvent(EventStorageData data)
    {
        // Must come first, so that the finish process works with this run's storage open.
        Books.Storage.Open(EventName, EventId);
        FinishProcess.ForceFinishEvent(data);
    }
}

sealed class SolitaireFinishEventPanelTemplate : BookFinishPanelTemplate<SolitaireFinishEventPanel>;
