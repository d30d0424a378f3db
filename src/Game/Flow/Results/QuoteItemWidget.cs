/*
 * Fills in a quotation with its author's name, note, portrait and accent colour, and slides the
 * item in from one side and out to the other. Initialize sets the content and SetActive the
 * visibility; neither calls the other. The motion is owned by the component, so a new SetActive or
 * the component's destruction can kill it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>A solved saying with the one who said it, in their colour.</summary>
public sealed class QuoteItemWidget : UiComponent
{
    [Wired] internal Glyphora m_quoteText = null!, m_authorNameText = null!, m_authorInfoText = null!;
    [Wired] internal ShareButton m_shareButton = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Shape m_portrait = null!;
    /// <summary>Take the colour of the one who speaks.</summary>
    internal Graphic[] m_accents = [];
    internal TweenFadeParameters m_showFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(Kit.ArriveTime);
    internal TweenFadeParameters m_hideFadeParameters = new TweenFadeParameters().Lasting(0.16f);
    internal TweenAnchorMoveParameters m_showAnchorMoveParameters = new TweenAnchorMoveParameters { DefaultPosition = new(60, 0) }.Lasting(Kit.ArriveTime, TweenEase.OutCubic);
    internal TweenAnchorMoveParameters m_hideAnchorMoveParameters = new TweenAnchorMoveParameters { TargetPosition = new(-60, 0) }.Lasting(0.16f, TweenEase.InQuad);

    public void Initialize(string quoteText, string authorNameText, string authorInfoText)
    {
        m_quoteText.SetText(Grammar.Typeset(quoteText));
        m_authorNameText.SetText(authorNameText);
        m_authorInfoText.SetText(authorInfoText);
        var speaker = Townsperson.Find(authorNameText);
        // Without a matching Townsperson the portrait is hidden and the accents are left as they
        // are.
        m_portrait.Node.ActiveSelf = speaker is not null;
        if (speaker is null) return;
        (m_portrait.Sprite, m_portrait.Color) = (speaker.Portrait, Color.White);
        foreach (var accent in m_accents) accent.Color = speaker.Color;
    }

    public void SetActive(bool active, bool immediate)
    {
        // A sequence still running would go on writing position and alpha over the values set
        // below, in the immediate case too.
        Tweens.Kill(this);
        // Input follows the new state at once, so an item that is still fading out takes no more
        // presses.
        m_canvasGroup.BlocksRaycasts = m_canvasGroup.IsInteractable = active;
        if (immediate)
        {
            (Rect.AnchoredPosition, m_canvasGroup.Alpha) = (default, active ? 1 : 0);
            return;
        }
        // Showing starts at x = 60 with alpha 0, hiding at alpha 1 and heads for x = -60. The
        // starting values are written outright, so an item interrupted halfway jumps to them
        // instead of going on from where it was.
        var (fade, move) = active ? (m_showFadeParameters, m_showAnchorMoveParameters) : (m_hideFadeParameters, m_hideAnchorMoveParameters);
        (Rect.AnchoredPosition, m_canvasGroup.Alpha) = (move.DefaultPosition, active ? 0 : 1);
        new Sequence(this).Append(m_canvasGroup.DOFade(fade)).Join(Rect.DOAnchorPos(move));
    }

    /// <summary>What is seen on the picture that the player shares.</summary>
    public void SetScreenshotRoot(UiRect screenShotTransform) => m_shareButton.SetTarget(screenShotTransform);

    protected override void OnDestroyed() => Tweens.Kill(this);
}
