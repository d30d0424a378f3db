/*
 * Tests what the current level has on its board, so that a lesson can depend on it. BoardCondition
 * first makes sure that there is a level and a board, and only then asks Holds of the derived
 * class. Most of those look for one matching cell or word; others go by the level's tags or the
 * current counter. Nothing is cached, so each read looks at the board as it is then.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Something lies on the board. Outside of levels nothing does.</summary>
public abstract class BoardCondition : TutorialCondition
{
    [Inject] readonly GameController m_gameController = null!;

    /// <summary>
    /// Sealed, so that no derived condition can leave out the checks. Holds may therefore count on
    /// a board and on CurrentData.
    /// </summary>
    public sealed override bool IsConditionHandled => LevelDataProvider.CurrentData is not null && m_gameController.FieldController is { } board && Holds(board);

    protected abstract bool Holds(BaseFieldController board);

    protected static bool AnyCell(BaseFieldController board, Predicate<CellController> test) => board.GetCellControllers().Exists(test);

    /// <summary>
    /// Relies on the level check in IsConditionHandled, so call it only from Holds. The tag has to
    /// match exactly, case included.
    /// </summary>
    protected static bool HasTag(string name) => LevelDataProvider.CurrentData!.GetTagDataList().Exists(tag => tag.Tag == name);
}

/// <summary>There is a lock of a kind that the player has not been shown.</summary>
/// <param name="isOnceBlockerTutorial">Single locks; otherwise double ones.</param>
public sealed class StartOnceBlockerLevelCondition(bool isOnceBlockerTutorial) : BoardCondition
{
    [Inject] readonly GameStorageModel m_gameStorageModel = null!;

    bool IsShown => isOnceBlockerTutorial ? m_gameStorageModel.Data.IsOnceBlockerTutorialCompleted : m_gameStorageModel.Data.IsTwiceBlockerTutorialCompleted;

    /// <summary>
    /// The stored flag is read first, so the cells aren't searched once the lesson is done. A cell
    /// without a blocker gives null, which equals neither 1 nor 2. A cell with two locks doesn't
    /// count for the lesson on single ones.
    /// </summary>
    protected override bool Holds(BaseFieldController board) =>
        !IsShown && AnyCell(board, cell => cell.CellLockerController.Blocker?.LockCount == (isOnceBlockerTutorial ? 1 : 2));
}

public sealed class TutorialEventCurrencyCondition : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => AnyCell(board, static cell => cell.EventCurrency is not null);
}

public sealed class TutorialFieldCounterCondition(EFieldCounterType fieldCounterType) : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => board.GetCurrentCounter() == fieldCounterType;
}

public sealed class TutorialHasStickersCondition : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => AnyCell(board, static cell => cell.StickerController is not null);
}

public sealed class TutorialHasWordBlockerCondition : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => board.GetWordsControllers().Exists(static word => word.WordBlocker is not null);
}

/// <summary>A word is given whole, and framed.</summary>
public sealed class TutorialHasLongWordCondition : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => board.GetWordsControllers().Exists(static word => word.IsLongWordByFieldSize);
}

public sealed class TutorialLevelHasDynamicCipherBlockersCondition : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => AnyCell(board, static cell => cell.HasDynamicCipherBlocker);
}

public sealed class TutorialHasFogCellCondition : BoardCondition
{
    /// <summary>
    /// Needs both: the tag alone doesn't hold while no cell has its fog widget.
    /// </summary>
    protected override bool Holds(BaseFieldController board) => HasTag(LevelTags.Fog) && AnyCell(board, static cell => cell.FogWidget is not null);
}

public sealed class TutorialHasAutoHideIndexCondition : BoardCondition
{
    /// <summary>
    /// Goes by the tag alone, though a board must still be there.
    /// </summary>
    protected override bool Holds(BaseFieldController board) => HasTag(LevelTags.NoNumbers);
}

public sealed class TutorialHasBombsCondition : BoardCondition
{
    protected override bool Holds(BaseFieldController board) => AnyCell(board, static cell => cell.BombView is not null);
}
