using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Shared;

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
