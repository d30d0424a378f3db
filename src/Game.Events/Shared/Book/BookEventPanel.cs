using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Shared;

/// <summary>The screen of the books that one controller knows.</summary>
public abstract class BookEventPanel<TBooks> : BaseBookEventPanel where TBooks : BaseBookEventController
{
    [Inject] TBooks Books { get; set; } = null!;

    protected override ThematicsEventLevelInfoData? GetBookEventData() => Books.GetEventData(EventName, EventId);
    protected override int GetChapterNumber() => Books.GetCurrentChapterNumber();
    protected override void IncreaseChapterNumber() => Books.IncreaseChapterNumber();
    protected override bool IsTutorialCompleted() => Books.Storage.IsTutorialCompleted;

    /// <summary>That of the book. What its levels explain by themselves is still to come.</summary>
    protected override void SetTutorialCompleted()
    {
        Books.Storage.IsTutorialCompleted = true;
        Books.SaveStorage();
    }

    protected override void SetCurrentBundle()
    {
        Books.Storage.Open(EventName, EventId);
        // Two saves count the levels. Where the game ended between them, the event's holds: by it the chapters are filled.
        Books.SetCurrentEventNumber(EventName, Record.GetCurrentCurrencyCount());
    }
}
