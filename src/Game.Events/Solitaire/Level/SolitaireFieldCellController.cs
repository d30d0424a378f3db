/*
 * Shows or hides the empty place of a card as the cell's state changes. It appears at the start
 * unless the cell is completed, goes when a locker is set or the letter is completed, and fades in
 * once the locker is destroyed.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A cell that shows the place of a card for as long as it waits for one.</summary>
public sealed class SolitaireFieldCellController : CellController
{
    [Wired] internal CanvasGroup m_letterBgSource = null!;

    public override void InitLocker(ICellLocker blocker)
    {
        base.InitLocker(blocker);
        ShowPlace(false);
    }

    public override void LockerDestroyed(bool isHint)
    {
        base.LockerDestroyed(isHint);
        ShowPlace(!IsCompleted());
        // Has to follow ShowPlace, which completes a running fade and would bring the alpha back
        // to 1.
        m_letterBgSource.Alpha = 0;
        new Sequence(m_letterBgSource).Append(m_letterBgSource.FadeTo(1, Kit.ArriveTime)).Join(m_letterBgSource.Node.DOScale(Kit.PopIn(), reset: true));
    }

    public override void CompleteLetter() => ShowPlace(false);

    protected override void InitInternal(
        int index, EncryptedSymbolData encryptedSymbolData, string value, WordController wordController, CellUserData? cellUserData)
    {
        base.InitInternal(index, encryptedSymbolData, value, wordController, cellUserData);
        ShowPlace(!IsCompleted());
    }

    void ShowPlace(bool isShown)
    {
        // Completing the tweens leaves alpha and scale at their end values, so a place hidden
        // halfway through its fade isn't half visible when shown again.
        Tweens.Kill(m_letterBgSource, complete: true);
        m_letterBgSource.Node.ActiveSelf = isShown;
    }
}
