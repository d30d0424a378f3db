/*
 * Flashes a card in a cell when its letter is resolved or hinted, on top of the usual cell
 * animations. Both paths meet in ShowCard, which differs only in the colour of the frame: the
 * letter's own, or gold for a hint.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Below a letter that arrives, its card is seen for a moment.</summary>
public sealed class SolitaireFieldCellAnimationController : CellAnimationController
{
    [Wired] internal CanvasGroup m_cardSource = null!;
    [Wired] internal Shape m_cardFrameSource = null!;

    public override void Dispose()
    {
        base.Dispose();
        m_cardSource.Node.ActiveSelf = false;
    }

    protected override void PlayResolveAnimation(Action? onComplete)
    {
        // The colour is read before the base animation starts, so the frame gets the one the
        // letter had until then.
        ShowCard(CharacterSource.Color);
        base.PlayResolveAnimation(onComplete);
    }

    protected override void PlayHintAnimation(Action? onComplete)
    {
        base.PlayHintAnimation(onComplete);
        ShowCard(Kit.Gold);
    }

    protected override void PlayResolveWordStartAnimation(Action? onComplete)
    {
        base.PlayResolveWordStartAnimation(onComplete);
        CipherSource.Node.Bounce(1.2f).SetId(this);
    }

    void ShowCard(Color frame)
    {
        var card = m_cardSource.Node;
        (card.ActiveSelf, m_cardSource.Alpha, m_cardFrameSource.BorderColor) = (true, 1, frame);
        // Hiding hangs on the kill and not on a last step, so a sequence that is cut short leaves
        // no card behind.
        new Sequence(this).Append(card.Bounce(1.2f)).Append(m_cardSource.FadeTo(0, Kit.ArriveTime)).OnKill(() => card.ActiveSelf = false);
    }
}
