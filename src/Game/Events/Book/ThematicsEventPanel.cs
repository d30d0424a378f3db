/*
 * Fits the thematic event into the game's shared panel and widgets. The base classes decide when
 * something is asked, and the overrides answer from the event's controller, its save and its
 * levels loader. Changes of progress go partly through the controller and partly straight into the
 * save, so both must be looked at when progress is changed.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events;

public sealed class ThematicsEventPanel : BaseBookEventPanel
{
    [Inject] ThematicsEventController Books { get; set; } = null!;
    [Inject] ThematicsEventStorageModel BookStorage { get; set; } = null!;

    protected override ThematicsEventLevelInfoData? GetBookEventData() => Books.GetEventData(EventName, EventId);
    protected override int GetChapterNumber() => Books.GetCurrentChapterNumber();
    protected override bool IsTutorialCompleted() => BookStorage.Data.IsTutorialCompleted;
    protected override void SetTutorialCompleted() => Books.CompleteTutorial();

    /// <summary>
    /// Changes the saved run directly, so it has to save by itself.
    /// </summary>
    protected override void IncreaseChapterNumber()
    {
        BookStorage.Data.Current.ChapterNumber++;
        BookStorage.Save();
    }

    /// <summary>
    /// The run is opened in the save first, and only then is the count from the event's own record
    /// handed to the controller.
    /// </summary>
    protected override void SetCurrentBundle()
    {
        BookStorage.Data.Open(EventName, EventId);
        // Two saves count the levels. Where the game ended between them, the event's holds: by it the chapters are filled.
        Books.SetCurrentEventNumber(EventName, Record.GetCurrentCurrencyCount());
    }
}

/// <summary>
/// Both conditions must hold for the ad to be withheld: level 2 of the first event allows it, and
/// so does level 1 of a later event.
/// </summary>
public sealed class ThematicsEventModeWidget : BaseEventLevelModeWidget
{
    [Inject] ThematicsEventStorageModel Storage { get; set; } = null!;
    [Inject] ThematicsRemoteEventLevelsLoader Levels { get; set; } = null!;

    public override ELevelMode LevelMode => ELevelMode.ThematicEvent;

    public override bool LevelsExists() => Levels.IsBundleLoaded();

    /// <summary>Nothing comes between a player and the first level of their first book.</summary>
    protected override bool CanShowInterstitial() => Storage.Data.Current is not { IsFirstEvent: true, CurrentLevelNumber: 1 };
}

public sealed class ThematicsEventModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Inject] ThematicsEventController Books { get; set; } = null!;

    protected override int GetCurrentLevelNumber() => Books.GetCurrentLevelInChapter();
}

/// <summary>
/// Gives the base the same type of loader that the mode widget asks whether levels exist.
/// </summary>
public sealed class NoThematicsLevelsRootWidget : NoLevelsRootBaseWidget
{
    [Inject] ThematicsRemoteEventLevelsLoader Levels { get; set; } = null!;

    protected override ChainBaseRemoteLevelsLoader BaseLoader => Levels;
}
