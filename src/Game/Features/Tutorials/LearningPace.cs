/*
 * Decides whether news popups have to wait because the player is learning something. One half of
 * the answer is a flag raised and lowered by signals from Initialize on; the other is worked out
 * from the next endless level at each query, by comparing its tags and words with the lessons and
 * announcers already seen.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Players learn one new thing between two levels: an invitation waits while a lesson has just been given, or is to come with the next level.</summary>
public sealed class LearningPace(
    LevelConfigController levels, TutorialStorageModel lessons, PreLevelBoosterTutorialChecker checker, WordCurtainStorageModel curtains, CellFogStorageModel fog,
    SignalBus signals) : IPopupHold, IInitializable, ILateDisposable
{
    /// <summary>
    /// Pairs a lesson with the level tag that calls for it: a level tagged "blots" counts as
    /// teaching until the Blots lesson is completed.
    /// </summary>
    static readonly (string Lesson, string Tag)[] s_mechanics =
        [(LevelLessons.Plate, "block"), (LevelLessons.Stickers, "hs"), (LevelLessons.Blots, "blots"), (LevelLessons.HiddenNumbers, "hide")];

    readonly CompositeDisposable m_subscriptions = [];
    bool m_hasLearned;

    /// <summary>
    /// With no current endless level or no variant the answer is false, and the checks in the
    /// brackets can count on both. Any one of those checks is enough.
    /// </summary>
    public bool IsNextLevelTeaching => levels.GetCurrentLevelData(ELevelMode.Endless) is { } level && level.GetCurrentLevelVariant() is { } variant
        && (checker.IsTutorialWillShow(level, ELevelMode.Endless)
            || Array.Exists(s_mechanics, mechanic => level.HasTag(mechanic.Tag) && !lessons.IsTutorialCompleted(mechanic.Lesson))
            || !lessons.IsTutorialCompleted(LevelLessons.LongWord) && variant.AlternativeLevelTextEncrypted.Values.Any(GivesLongWord)
            || !curtains.Data.IsAnnouncerShowed && level.HasTag("curtain")
            || !fog.Data.IsAnnouncerShowed && level.HasTag("fog"));

    /// <summary>
    /// Popups in general are never held here, just those that bring news.
    /// </summary>
    bool IPopupHold.IsHolding => false;
    bool IPopupHold.IsHoldingNews => m_hasLearned || IsNextLevelTeaching;

    public void Initialize()
    {
        signals.Listen<TutorialCompletedSignal>(m_subscriptions, _ => m_hasLearned = true);
        // Added with |=, so that an ordinary panel opened after a news panel does not clear the
        // flag.
        signals.Listen<ShowPanelSignal>(m_subscriptions, signal => m_hasLearned |= signal.Panel is INewsPanel);
        // A lesson finished during a level is forgotten once that level is completed; one given on
        // the menu holds news back until the next completed level.
        signals.Listen<LevelCompletedSignal>(m_subscriptions, _ => m_hasLearned = false);
    }

    public void LateDispose() => m_subscriptions.Dispose();

    /// <summary>Which mask the player gets is only known when the level begins.</summary>
    static bool GivesLongWord(string mask) => LevelVariant.RemoveTags(mask).Split(' ').Any(BaseLevelData.IsLongWord);
}
