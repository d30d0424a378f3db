/*
 * Opens a hole over the timer of the first word that has a WordBlocker, or shows nothing if there
 * is none.
 */
namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the number on the first plate.</summary>
public sealed class FadeWordBlockerTimerTutorialStage : FadeTutorialStage
{
    protected override string FadeId => "select_word_blocker_timer";

    protected override bool AddFades()
    {
        if (Words.Find(static word => word.WordBlocker is not null)?.WordBlocker is not { } plate) return false;
        // Doesn't scroll, so the board stays where it was.
        AddFade(plate.TimerRoot, isClipped: true);
        return true;
    }
}
