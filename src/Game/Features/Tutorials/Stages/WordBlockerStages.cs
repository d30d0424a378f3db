/*
 * Finds words with a blocker, or long words, for the steps of a lesson: one step checks, the
 * others cut holes. Each search takes the first match in Words, so the plate and its timer belong
 * to the same word while the words stay unchanged. Where nothing matches, AddFades returns false
 * before it has scrolled or added a hole.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

public sealed class CheckWordBlockerExistTutorialStage : BaseCheckMechanicsExistTutorialStage
{
    protected override bool IsMechanicsExist() => Words.Exists(static word => word.WordBlocker is not null);
}

/// <summary>Lights the first plate, and scrolls to it.</summary>
public sealed class FadeWordBlockerTutorialStage : FadeTutorialStage
{
    protected override string FadeId => "select_word_blocker";

    protected override bool AddFades()
    {
        if (Words.Find(static word => word.WordBlocker is not null) is not { WordBlocker: { } plate } word) return false;
        // Focuses on the first cell, so the word must have at least one.
        FieldController!.FocusOnCell(word.Cells[0]);
        AddFade(plate.Rect, isClipped: true);
        return true;
    }
}

/// <summary>Lights the number on the first plate.</summary>
public sealed class FadeWordBlockerTimerTutorialStage : FadeTutorialStage
{
    protected override string FadeId => "select_word_blocker_timer";

    protected override bool AddFades()
    {
        // Does not scroll, unlike the step for the plate, and so lights the timer wherever the
        // board stands.
        if (Words.Find(static word => word.WordBlocker is not null)?.WordBlocker is not { } plate) return false;
        AddFade(plate.TimerRoot, isClipped: true);
        return true;
    }
}

/// <summary>Lights the first word that is given whole, and scrolls to it.</summary>
public sealed class FadeLongWordStage : FadeTutorialStage
{
    protected override string FadeId => "select_long_word";

    protected override bool AddFades()
    {
        if (Words.Find(static word => word.IsLongWordByFieldSize) is not { } word) return false;
        FieldController!.FocusOnCell(word.Cells[0]);
        // The hole spans the whole word, though the focus goes to its first cell.
        AddFade(word.RectTransform, isClipped: true);
        return true;
    }
}
