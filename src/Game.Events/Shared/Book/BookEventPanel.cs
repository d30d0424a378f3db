using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Shared;

/// <summary>The screen of the books that one controller knows.</summary>
public abstract class BookEventPanel<TBooks> : BaseBookEventPanel where TBooks : BaseBookEventController
{
    [Inject] TBooks Books { get; set; } = null!;

    protected override ThematicsEventLevelInfoData? GetBookEventData() => Books.GetEventData(EventName, EventId);
    protected override int GetChapterNumber() => Books.GetCurrentChapterNumber();
    protected override void IncreaseChapterNumber() => Books.IncreaseChapterNumber();
    protected override bool IsTutorialCompleted() => Books.Storage.IsTutorialCompleted;
    protected override void SetTutorialCompleted() => Books.CompleteTutorial();

    protected override void SetCurrentBundle()
    {
        Books.Storage.Open(EventName, EventId);
        // Two saves count the levels. Where the game ended between them, the event's holds: by it the chapters are filled.
        Books.SetCurrentEventNumber(EventName, Record.GetCurrentCurrencyCount());
    }
}

public abstract class BookEventModeWidget<TBooks, TLevels> : BaseEventLevelModeWidget
    where TBooks : BaseBookEventController where TLevels : BaseBookLevelsLoader
{
    [Inject] TBooks Books { get; set; } = null!;
    [Inject] TLevels Levels { get; set; } = null!;

    public override ELevelMode LevelMode => Books.LevelMode;

    public override bool LevelsExists() => Levels.IsBundleLoaded();

    /// <summary>Nothing comes between a player and the first level of their first book.</summary>
    protected override bool CanShowInterstitial() => Books.Current is not { IsFirstEvent: true, CurrentLevelNumber: 1 };
}
