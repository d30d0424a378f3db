/*
 * Holds the numbers, colours and targets from which CellAnimationController builds its tweens:
 * bounces for size, blinks for a colour taken and left again, fades and moves for coming and
 * going. Each controller has its own objects, and needs them: Initialize and the play methods
 * write the colours of the level and the letter's place into some of them before use. What stands
 * here for those values counts only until a palette or a symbols config is given.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

// What moves, and how it looks. Where a blink ends in the colours of the level, the end is set when it plays.
public partial class CellAnimationController
{
    /// <summary>
    /// Selection swells this root; the other bounces work on the letter or the number alone, so
    /// both may run at once without writing the same scale.
    /// </summary>
    [Wired] internal UiRect m_cellAnimatedRoot = null!;
    [Wired] internal CanvasGroup m_selectorCanvasGroup = null!;
    [Wired] internal Graphic m_characterSource = null!, m_chiperSource = null!, m_lineSource = null!;

    /// <summary>
    /// The first two are shown through ShowSparks, which gives them the accent of the level; those
    /// of the hints keep their own colour.
    /// </summary>
    internal string m_resolveEffectId = "right_letter", m_decryptEffectId = "decrypt_letter";
    internal string m_hintEffectId = "hint_letter", m_superHintEffectId = "super_hint_letter";

    internal TweenFadeParameters m_selectFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.12f, TweenEase.OutQuad);
    /// <summary>
    /// Up to 1.06 in 0.07, back to 1 in 0.14: 0.21 in all. Every CellBounce reads this way.
    /// </summary>
    internal CellBounce m_selectBounceComponent = new(1.06f, 0.07f, 0.14f);

    /// <summary>
    /// Initialize puts the accent of the level in place of teal, here and in the three decrypt
    /// blinks below.
    /// </summary>
    internal TweenBlinkParameters m_resolveLetterBlinkParameters = Blink(Kit.Teal, 0.25f, 0.35f);
    internal CellBounce m_resolveLetterBounceComponent = new(1.22f, 0.09f, 0.2f);

    internal TweenBlinkParameters m_selectedChiperDecryptBlinkParameters = Vanish(Kit.Teal, 0.15f, 0.3f);
    internal CellBounce m_selectedChiperDecryptBounceParameters = new(1.35f, 0.12f, 0.25f);

    internal TweenBlinkParameters m_chiperDecryptBlinkParameters = Vanish(Kit.Teal, 0.12f, 0.3f);
    internal CellBounce m_chiperDecryptBounceParameters = new(1.3f, 0.1f, 0.22f);
    internal TweenBlinkParameters m_symbolDecryptBlinkParameters = Blink(Kit.Teal, 0.12f, 0.35f);
    internal CellBounce m_symbolDecryptBounceParameters = new(1.14f, 0.1f, 0.22f);

    internal CellBounce m_resolveWordStartBounceParameters = new(1.2f, 0.1f, 0.2f);
    /// <summary>
    /// Gold stays for every level; only the colour in which the wave ends comes from the palette.
    /// </summary>
    internal TweenColorParameters m_resolveWordColorStartParameters = new TweenColorParameters { Color = Kit.Gold }.Lasting(0.1f, TweenEase.OutQuad);
    internal CellBounce m_resolveWordFinishBounceParameters = new(1.08f, 0.1f, 0.2f);
    internal TweenColorParameters m_resolveWordColorFinishParameters = new TweenColorParameters { Color = Kit.Ink }.Lasting(0.35f, TweenEase.InOutQuad);
    internal CellBounce m_resolveWordWithSingleLetterBounceParameters = new(1.2f, 0.1f, 0.22f);

    internal TweenBlinkParameters m_hintLetterBlinkParameters = Blink(Kit.Gold, 0.25f, 0.45f);
    internal CellBounce m_hintLetterBounceComponent = new(1.3f, 0.14f, 0.26f);
    internal TweenBlinkParameters m_superHintLetterBlinkParameters = Blink(Kit.Plum, 0.25f, 0.45f);
    internal CellBounce m_superHintLetterBounceComponent = new(1.3f, 0.14f, 0.26f);

    internal TweenBlinkParameters m_sameCiphersHintLetterBlinkParameters = Blink(Kit.Gold, 0.2f, 0.45f);
    /// <summary>
    /// For the number, whose end RevealWithNumber sets: opaque when the number is to stay,
    /// transparent when it is to go.
    /// </summary>
    internal TweenBlinkParameters m_sameCiphersHintIndexBlinkParameters = Blink(Kit.Gold, 0.2f, 0.45f);
    internal CellBounce m_sameCiphersHintLetterBounceComponent = new(1.25f, 0.14f, 0.26f);
    internal CellBounce m_sameCiphersHintIndexBounceComponent = new(1.2f, 0.14f, 0.26f);

    internal TweenBlinkParameters m_resolveCharactersBoosterBlinkParametersViolet = Blink(Kit.Plum, 0.25f, 0.45f);
    internal TweenBlinkParameters m_resolveCharactersBoosterBlinkParametersBlue = Blink(Kit.Blue, 0.25f, 0.45f);
    internal TweenBlinkParameters m_resolveCharactersBoosterBlinkParametersRed = Blink(Kit.Coral, 0.25f, 0.45f);
    internal CellBounce m_resolveCharactersBoosterBounceComponent = new(1.3f, 0.14f, 0.26f);

    internal TweenFadeParameters m_showTutorialFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f, TweenEase.OutQuad);
    /// <summary>
    /// The target is not set here because ShowLetter takes it from the symbols config when it
    /// plays.
    /// </summary>
    internal TweenAnchorMoveParameters m_showTutorialAnchorMoveParameters =
        new TweenAnchorMoveParameters { DefaultPosition = new(0, 60) }.Lasting(0.35f, TweenEase.OutBack);
    internal TweenFadeParameters m_showTutorialLineFadeParameters = new TweenFadeParameters { Alpha = 0.3f }.Lasting(0.3f, TweenEase.OutQuad);

    internal TweenAnchorMoveParameters m_removeCharactersAnchorMoveParameters =
        new TweenAnchorMoveParameters { TargetPosition = new(0, -30) }.Lasting(0.3f, TweenEase.InQuad);
    internal TweenFadeParameters m_removeCharactersFadeParameters = new TweenFadeParameters().Lasting(0.3f, TweenEase.InQuad);
    internal TweenScaleParameters m_removeCharactersScaleParameters = new TweenScaleParameters { Scale = new Vector3(0.6f) }.Lasting(0.3f, TweenEase.InQuad);

    /// <summary>Takes a colour, then that of the level.</summary>
    static TweenBlinkParameters Blink(Color color, float inDuration, float outDuration) => new()
    {
        StartParameters = new TweenColorParameters { Color = color, DefaultColor = color }.Lasting(inDuration, TweenEase.OutQuad),
        EndParameters = new TweenColorParameters { Color = Kit.Ink }.Lasting(outDuration, TweenEase.InOutQuad),
    };

    /// <summary>Takes a colour and is gone.</summary>
    static TweenBlinkParameters Vanish(Color color, float inDuration, float outDuration)
    {
        // The end keeps the hue of the start and loses only its opacity; with the ink colour that
        // Blink sets, the number would change its hue on the way out.
        var blink = Blink(color, inDuration, outDuration);
        blink.EndParameters.Color = color.WithAlpha(0);
        return blink;
    }
}
