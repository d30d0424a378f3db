/*
 * Moves and fades the field and the keyboard together when one stage gives way to the next.
 * PlayLevelHideAnimation comes first and switches scrolling off; PlayLevelShowAnimation brings
 * both back and switches it on again at its end. Skip jumps straight to that end state. The
 * sequences are created with this component as their owner, which is how Tweens.Kill reaches them.
 */
using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

/// <summary>Turns the page: a solved board leaves to the left and the next one comes from the right, while the keyboard ducks.</summary>
public sealed class CompleteSubLevelAnimationController : Component
{
    internal TweenAnchorMoveParameters m_fieldHideMoveParameters = TweenSets.Move(Vector2.Zero, new(-260, 0), 0.3f, TweenEase.InQuad);
    internal TweenAnchorMoveParameters m_keyboardHideMoveParameters = TweenSets.MoveY(0, -120, 0.3f, TweenEase.InQuad);
    internal TweenFadeParameters m_fieldHideFadeParameters = TweenSets.Fade(1, 0, 0.3f), m_keyboardHideFadeParameters = TweenSets.Fade(1, 0, 0.3f);

    // They wait for the title of the stage to go.
    internal TweenAnchorMoveParameters m_fieldShowMoveParameters = TweenSets.Move(new(260, 0), Vector2.Zero, 0.35f).Lasting(0.35f, delay: 0.7f);
    /// <summary>
    /// Starts after 0.7 seconds and runs for 0.35, in step with the field, so the whole return
    /// takes 1.05 seconds.
    /// </summary>
    internal TweenAnchorMoveParameters m_keyboardShowMoveParameters = TweenSets.MoveY(-120, 0, 0.35f).Lasting(0.35f, delay: 0.7f);
    internal TweenFadeParameters m_fieldShowFadeParameters = TweenSets.Fade(0, 1, 0.35f, delay: 0.7f), m_keyboardShowFadeParameters = TweenSets.Fade(0, 1, 0.35f, delay: 0.7f);

    [Inject] readonly BaseFieldController m_field = null!;
    [Inject] readonly IKeyboardController m_keyboard = null!;

    public Sequence PlayLevelHideAnimation()
    {
        // Stays off through the change of boards, until the show sequence ends or Skip is called.
        m_field.ScrollRect.Enabled = false;
        return Move(m_fieldHideMoveParameters, m_fieldHideFadeParameters, m_keyboardHideMoveParameters, m_keyboardHideFadeParameters);
    }

    public Sequence PlayLevelShowAnimation()
    {
        PrepareForShow();
        return Move(m_fieldShowMoveParameters, m_fieldShowFadeParameters, m_keyboardShowMoveParameters, m_keyboardShowFadeParameters)
            .Append(() => m_field.ScrollRect.Enabled = true);
    }

    /// <summary>
    /// Puts the field 260 to the right and the keyboard 120 down and transparent at once, because
    /// the show tweens wait before they move anything. The alpha of the field is not touched; it
    /// stays as the hiding left it.
    /// </summary>
    public void PrepareForShow()
    {
        m_field.ViewPortRoot.AnchoredPosition = m_fieldShowMoveParameters.DefaultPosition;
        (m_keyboard.MoveRoot.AnchoredPosition, m_keyboard.CanvasGroup.Alpha) = (m_keyboardShowMoveParameters.DefaultPosition, m_keyboardShowFadeParameters.DefaultAlpha);
    }

    /// <summary>Both stand where they are played.</summary>
    public void Skip()
    {
        // A tween still running would write over the values set below. Killing the show sequence
        // also drops its last step, so scrolling has to be switched on here.
        Tweens.Kill(this);
        (m_field.ScrollRect.Enabled, m_field.ViewPortRoot.AnchoredPosition, m_field.CanvasGroup.Alpha) = (true, m_fieldShowMoveParameters.TargetPosition, 1);
        (m_keyboard.MoveRoot.AnchoredPosition, m_keyboard.CanvasGroup.Alpha) = (Vector2.Zero, 1);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// All four tweens are joined, so they start together and the sequence lasts as long as the
    /// longest of them, delay included.
    /// </summary>
    Sequence Move(TweenAnchorMoveParameters fieldMove, TweenFadeParameters fieldFade, TweenAnchorMoveParameters keyboardMove, TweenFadeParameters keyboardFade) =>
        new Sequence(this)
            .Join(m_field.ViewPortRoot.DOAnchorPos(fieldMove)).Join(m_field.CanvasGroup.DOFade(fieldFade))
            .Join(m_keyboard.MoveRoot.DOAnchorPos(keyboardMove)).Join(m_keyboard.CanvasGroup.DOFade(keyboardFade));
}
