/*
 * Names the animations that CellAnimationController.PlayAnimation can start; as settings store the
 * numbers, a member must keep its own when others are added or moved.
 */
namespace Zarnock.Game.Board;

/// <summary>What a cell can play. Settings hold the numbers.</summary>
public enum CellAnimationType
{
    /// <summary>
    /// PlayAnimation has no case for it and throws.
    /// </summary>
    None = -1,
    Select = 0,
    Reselection = 1,
    Resolve = 2,
    Deselect = 3,
    Hint = 4,
    Decrypt = 5,
    DecryptSelected = 6,
    ResolveWordStart = 7,
    ResolveWordFinish = 8,
    ResolveWordWithSingleLetter = 9,
    TutorialShow = 10,
    LineShow = 11,
    SuperHint = 12,
    ResolveBoosterViolet = 13,
    ResolveBoosterRed = 14,
    ResolveBoosterBlue = 15,
    SameCiphersHint = 16,
    SameCiphersHintCompleted = 17,
    WrongLetter = 18,
    RemoveAfterRestart = 19,
}
