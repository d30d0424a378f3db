/*
 * Turns each CellAnimationType into tweens on the letter, the number, the line or the whole cell.
 * PlayAnimation is the way in: it may first stop what runs, then picks a method, which builds its
 * tweens from the parameter fields and hands them to Tag. Initialize comes first, since it gives
 * the blinks the colours of the level; without a palette they keep their own. Two states reach
 * across calls: the wave through a word owns the letter's colour from ResolveWordStart to
 * ResolveWordFinish, and an overridden letter colour shuts out the blinks and colour tweens of the
 * letter.
 */
using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Effects;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>
/// Everything a cell plays: its letter, its number and its frame take colours, swell and fade. All of it carries this controller as its id,
/// and so ends with it.
/// </summary>
public partial class CellAnimationController : UiComponent, IDisposable
{
    /// <summary>
    /// Without it ShowEffect returns null and the tweens play alone.
    /// </summary>
    [Inject(Optional = true)] readonly IEffectsModule? m_effectsModule;
    [Inject] readonly VibrationController m_vibrationController = null!;

    CellPaletteVisualData? m_cellPalette;
    SymbolsConfig? m_symbolsConfig;
    Sequence? m_selectionSequence;
    /// <summary>
    /// The first is true between the two halves of the word wave and keeps Decrypt off the letter's
    /// colour; the second decides whether RevealWithNumber leaves the number visible.
    /// </summary>
    bool m_resolveWordAnimationStarted, m_isIgnoreCipherAnimation;

    /// <summary>The letter has a colour of its own, which nothing here changes.</summary>
    public bool IsLetterColorOverriden { get; private set; }

    public Graphic CharacterSource => m_characterSource;
    public Graphic CipherSource => m_chiperSource;

    /// <summary>What the player finds lights up in the colour of the level; hints and boosters keep theirs.</summary>
    public void Initialize(CellPaletteVisualData cellPalette)
    {
        m_cellPalette = cellPalette;
        var accent = cellPalette.EnteredCellColor;
        // The span holds references, so this changes the very objects that later plays read.
        foreach (var blink in (ReadOnlySpan<TweenBlinkParameters>)[m_resolveLetterBlinkParameters, m_symbolDecryptBlinkParameters])
            blink.StartParameters.Color = blink.StartParameters.DefaultColor = accent;
        foreach (var blink in (ReadOnlySpan<TweenBlinkParameters>)[m_chiperDecryptBlinkParameters, m_selectedChiperDecryptBlinkParameters])
            (blink.StartParameters.Color, blink.EndParameters.Color) = (accent, accent.WithAlpha(0));
    }


    public void SetSymbolsConfig(SymbolsConfig symbolsConfig) => m_symbolsConfig = symbolsConfig;

    /// <summary>
    /// Holds until Dispose; DeInitialize does not clear it.
    /// </summary>
    public void SetLetterColorOverriden() => IsLetterColorOverriden = true;

    /// <summary>The number stays when its letter is revealed by a hint.</summary>
    public void SetIgnoreCipherAnimation(bool ignore) => m_isIgnoreCipherAnimation = ignore;

    /// <param name="killPrevious">Ends what the cell still plays.</param>
    /// <param name="onComplete">Not called when something ends the animation before its time.</param>
    public void PlayAnimation(CellAnimationType animationType, bool killPrevious = false, bool playVfx = true, Action? onComplete = null)
    {
        // Also brings the scales back to 1, for a bounce cut short would leave the cell at a size
        // in between.
        if (killPrevious) StopAll();
        switch (animationType)
        {
            case CellAnimationType.Select: PlaySelectAnimation(onComplete); break;
            case CellAnimationType.Reselection: Bounce(m_selectBounceComponent, m_cellAnimatedRoot.Node, onComplete); break;
            case CellAnimationType.Deselect: Deselect(onComplete); break;
            case CellAnimationType.Resolve: PlayResolveAnimation(onComplete); break;
            case CellAnimationType.Hint: PlayHintAnimation(onComplete); break;
            case CellAnimationType.SuperHint: Reveal(m_superHintLetterBlinkParameters, m_superHintLetterBounceComponent, onComplete, m_superHintEffectId); break;
            case CellAnimationType.ResolveBoosterViolet: RevealByBooster(m_resolveCharactersBoosterBlinkParametersViolet); break;
            case CellAnimationType.ResolveBoosterRed: RevealByBooster(m_resolveCharactersBoosterBlinkParametersRed); break;
            case CellAnimationType.ResolveBoosterBlue: RevealByBooster(m_resolveCharactersBoosterBlinkParametersBlue); break;
            case CellAnimationType.Decrypt: Decrypt(onComplete); break;
            case CellAnimationType.DecryptSelected: DecryptSelected(onComplete); break;
            case CellAnimationType.ResolveWordStart: PlayResolveWordStartAnimation(onComplete); break;
            case CellAnimationType.ResolveWordFinish: FinishWord(onComplete); break;
            case CellAnimationType.ResolveWordWithSingleLetter: Bounce(m_resolveWordWithSingleLetterBounceParameters, Letter, onComplete); break;
            // Only this case and the next read playVfx. Here the effect stands on the letter and
            // the letter's blink is reset; in the next it stands on the number and nothing is
            // reset.
            case CellAnimationType.SameCiphersHint: RevealWithNumber(m_characterSource, reset: true, playVfx, onComplete); break;
            case CellAnimationType.SameCiphersHintCompleted: RevealWithNumber(m_chiperSource, reset: false, playVfx, onComplete); break;
            case CellAnimationType.TutorialShow: ShowLetter(onComplete); break;
            case CellAnimationType.LineShow: Tag(m_lineSource.DOFade(m_showTutorialLineFadeParameters, reset: true), onComplete); break;
            case CellAnimationType.WrongLetter: PlayWrongLetterAnimation(onComplete); break;
            case CellAnimationType.RemoveAfterRestart: Remove(onComplete); break;
            default: throw new ArgumentOutOfRangeException(nameof(animationType), animationType, null);
        }

        void RevealByBooster(TweenBlinkParameters blink) => Reveal(blink, m_resolveCharactersBoosterBounceComponent, onComplete);
    }

    /// <summary>Ends everything and gives the letter's colour back.</summary>
    public virtual void Dispose()
    {
        Tweens.Kill(this);
        IsLetterColorOverriden = false;
    }

    /// <summary>
    /// Clears what the plays leave behind; the palette, the symbols config and the overridden
    /// letter colour stay.
    /// </summary>
    public void DeInitialize()
    {
        StopAll();
        m_selectionSequence = null;
        m_resolveWordAnimationStarted = m_isIgnoreCipherAnimation = false;
    }

    /// <summary>
    /// Kept in a field so that Deselect can end this sequence alone.
    /// </summary>
    protected virtual void PlaySelectAnimation(Action? onComplete) => m_selectionSequence = Tag(
        new Sequence().Append(m_selectorCanvasGroup.DOFade(m_selectFadeParameters, reset: true)).Join(m_selectBounceComponent.Play(m_cellAnimatedRoot.Node)),
        onComplete);

    protected virtual void PlayResolveAnimation(Action? onComplete)
    {
        ShowSparks(m_resolveEffectId, m_characterSource);
        Reveal(m_resolveLetterBlinkParameters, m_resolveLetterBounceComponent, null);
        // Called at once, not when the bounce ends, so the caller goes on while the letter still
        // moves.
        onComplete?.Invoke();
    }

    protected virtual void PlayHintAnimation(Action? onComplete) => Reveal(m_hintLetterBlinkParameters, m_hintLetterBounceComponent, onComplete, m_hintEffectId);

    /// <summary>The cell itself shakes a wrong letter.</summary>
    protected virtual void PlayWrongLetterAnimation(Action? onComplete) => onComplete?.Invoke();

    /// <summary>The first half of the wave through a solved word: until the second, the letter's colour belongs to it.</summary>
    protected virtual void PlayResolveWordStartAnimation(Action? onComplete)
    {
        // BlinkLetter names the letter as the target of its blink, and by that the blink is ended
        // here; otherwise it and the wave would both write the letter's colour.
        Tweens.Kill(m_characterSource);
        m_resolveWordAnimationStarted = true;
        // The pause is as long as the change of colour, 0.1 by the settings here, so the vibration
        // falls together with its end. It is tagged as well, so a stopped cell does not vibrate
        // later.
        Tag(new Sequence().AppendPause(m_resolveWordColorStartParameters.Duration)
            .Append(() => m_vibrationController.PlayVibration(VibrationTrigger.ResolveWord)));
        Bounce(m_resolveWordStartBounceParameters, Letter, onComplete);
        if (!IsLetterColorOverriden) Tag(m_characterSource.DOColor(m_resolveWordColorStartParameters));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    Node Letter => m_characterSource.Node;

    void StopAll()
    {
        Tweens.Kill(this);
        m_cellAnimatedRoot.Node.LocalScale = Letter.LocalScale = m_chiperSource.Node.LocalScale = Vector3.One;
    }

    void Deselect(Action? onComplete)
    {
        // Goes to the end of the selection first; set before this, the alpha of 0 would be
        // overwritten by the 1 in which the fade ends.
        m_selectionSequence?.Kill(complete: true);
        m_selectionSequence = null;
        m_selectorCanvasGroup.Alpha = 0;
        onComplete?.Invoke();
    }

    /// <summary>
    /// The common road of resolve, hints and boosters. The callback hangs on the bounce, so it
    /// comes even when an overridden colour leaves the blink out, and may come before the blink
    /// ends: for a hint the bounce lasts 0.14 + 0.26 = 0.4, the blink 0.25 + 0.45 = 0.7.
    /// </summary>
    void Reveal(TweenBlinkParameters blink, CellBounce bounce, Action? onComplete, string? effect = null)
    {
        if (effect is not null) ShowEffect(effect, m_characterSource);
        SetUpright();
        BlinkLetter(blink, reset: true);
        Bounce(bounce, Letter, onComplete);
    }

    /// <summary>The letter is solved everywhere: its number says goodbye.</summary>
    void Decrypt(Action? onComplete)
    {
        SetUpright();
        Tag(m_chiperSource.DOBlink(m_chiperDecryptBlinkParameters));
        Bounce(m_chiperDecryptBounceParameters, m_chiperSource.Node);
        // While the wave runs, it alone colours the letter; a blink would fight with it. The
        // letter still bounces.
        if (!m_resolveWordAnimationStarted) BlinkLetter(m_symbolDecryptBlinkParameters, reset: false);
        Bounce(m_symbolDecryptBounceParameters, Letter, onComplete);
    }

    /// <summary>
    /// Only the number plays here: of the letter nothing but the rotation is touched.
    /// </summary>
    void DecryptSelected(Action? onComplete)
    {
        SetUpright();
        ShowSparks(m_decryptEffectId, m_chiperSource);
        Tag(m_chiperSource.DOBlink(m_selectedChiperDecryptBlinkParameters));
        Bounce(m_selectedChiperDecryptBounceParameters, m_chiperSource.Node, onComplete);
    }

    void FinishWord(Action? onComplete)
    {
        // Cleared before anything plays, and also for an overridden letter, so that later decrypts
        // may blink again.
        m_resolveWordAnimationStarted = false;
        if (m_cellPalette is not null) m_resolveWordColorFinishParameters.Color = m_cellPalette.DefaultCellColor;
        if (!IsLetterColorOverriden) Tag(m_characterSource.DOColor(m_resolveWordColorFinishParameters));
        Bounce(m_resolveWordFinishBounceParameters, Letter, onComplete);
    }

    void RevealWithNumber(Graphic effectPlace, bool reset, bool playVfx, Action? onComplete)
    {
        if (playVfx) ShowEffect(m_hintEffectId, effectPlace);
        SetUpright();
        BlinkLetter(m_sameCiphersHintLetterBlinkParameters, reset);
        // Alpha 1 leaves the number standing in its usual colour after the blink, 0 lets it
        // vanish. It is set at each play because the flag can change between two.
        if (m_cellPalette is not null)
            m_sameCiphersHintIndexBlinkParameters.EndParameters.Color = m_cellPalette.DefaultIndexColor.WithAlpha(m_isIgnoreCipherAnimation ? 1 : 0);
        Tag(m_chiperSource.DOBlink(m_sameCiphersHintIndexBlinkParameters));
        Bounce(m_sameCiphersHintIndexBounceComponent, m_chiperSource.Node);
        Bounce(m_sameCiphersHintLetterBounceComponent, Letter, onComplete);
    }

    void ShowLetter(Action? onComplete)
    {
        if (m_symbolsConfig is not null) m_showTutorialAnchorMoveParameters.TargetPosition = m_symbolsConfig.SymbolPosition;
        Tag(m_characterSource.DOFade(m_showTutorialFadeParameters, reset: true));
        // The callback waits for the move, which at 0.35 outlasts the fade of 0.3.
        Tag(m_characterSource.Rect.DOAnchorPos(m_showTutorialAnchorMoveParameters, reset: true), onComplete);
    }

    void Remove(Action? onComplete)
    {
        var sequence = new Sequence()
            .Append(m_characterSource.Rect.DOAnchorPos(m_removeCharactersAnchorMoveParameters))
            .Join(m_characterSource.DOFade(m_removeCharactersFadeParameters))
            .Join(Letter.DOScale(m_removeCharactersScaleParameters));
        if (onComplete is not null) sequence.Append(onComplete);
        Tag(sequence);
    }

    void BlinkLetter(TweenBlinkParameters blink, bool reset)
    {
        // Written at every play: the blink must end in the colour a letter has at rest on this
        // level.
        if (m_cellPalette is not null) blink.EndParameters.Color = m_cellPalette.DefaultCellColor;
        if (!IsLetterColorOverriden) Tag(m_characterSource.DOBlink(blink, reset: reset)).SetTarget(m_characterSource);
    }

    void Bounce(CellBounce bounce, Node root, Action? onComplete = null) => Tag(bounce.Play(root), onComplete);

    /// <summary>A wrong letter may have been stopped in the middle of shaking its head.</summary>
    void SetUpright() => Letter.LocalRotation = Quaternion.Identity;

    EffectComponent? ShowEffect(string effectId, Graphic at) => m_effectsModule?.ShowEffect(effectId, at.Node.Position, inUI: true);

    /// <summary>An effect in the colour of the level.</summary>
    void ShowSparks(string effectId, Graphic at)
    {
        if (ShowEffect(effectId, at) is { } effect && m_cellPalette is not null) effect.SetColor(m_cellPalette.EnteredCellColor);
    }

    /// <summary>
    /// Hands the same tween back in its own type, so callers can chain on it or keep it as a
    /// Sequence.
    /// </summary>
    T Tag<T>(T tween, Action? onComplete = null) where T : Tween
    {
        if (onComplete is not null) tween.OnComplete(onComplete);
        return tween.SetId(this);
    }
}
