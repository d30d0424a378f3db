/*
 * Shows the end of a picture book through the shared finish panel, which it supplies with the
 * event's level data and with the closer.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventFinishPanel : BaseBookFinishEventPanel
{
    [Inject] ThematicsEventController Books { get; set; } = null!;
    [Inject] ThematicsEventStorageModel Storage { get; set; } = null!;
    [Inject] ThematicsEventCloser EventCloser { get; set; } = null!;

    protected override BaseBookCloser Closer => EventCloser;

    protected override ThematicsEventLevelInfoData? GetBookEventData() => Books.GetEventData(EventName, EventId);

    protected override void CloseEvent(EventStorageData data)
    {
        // The book is opened in storage before the clean-up begins; the quiet finish leaves this
        // step out.
        Storage.Data.Open(EventName, EventId);
        Closer.Close(data);
    }
}

sealed class ThematicsEventFinishPanelTemplate : BookFinishPanelTemplate<ThematicsEventFinishPanel>;
