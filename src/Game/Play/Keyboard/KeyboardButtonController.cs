/*
 * Shows one letter key, reports its clicks to the keyboard controller, and changes its look with
 * its status. InitVisualData must come before the statuses that are to use its colours, and Init
 * hooks up the pointer events that Deinit takes off again. SetStatus is the central step: it
 * stores the status, paints the key and decides whether it can be pressed. Two animations end in
 * the Solved status: PlayLetterCompleted moves and recolours the key itself, while
 * PlayPreBoosterAnimation fades an overlay in over it. StopAnimations ends both, along with the
 * bounce of a click.
 */
using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>One letter of the keyboard.</summary>
public sealed class KeyboardButtonController : UiComponent
{
    [Wired] internal Shape m_backImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Glyphora m_textButton = null!, m_selectedTextButton = null!;
    [Wired] internal UIButtonWidget m_button = null!;
    /// <summary>Shown while the key is held.</summary>
    [Wired] internal ActivitySource m_selectedActivity = null!;
    /// <summary>Sets the held key apart from its neighbours.</summary>
    [Wired] internal Graphic m_selectedBackgroundImage = null!;
    internal Sprite? m_defaultBackSprite;
    internal float m_animationDuration = 0.07f;

    // The letter is solved wherever it stands: the key lights up, and fades to its last look.
    internal Color m_backColorIn = Kit.Teal, m_textColorIn = Color.White;
    internal Vector3 m_scaleIn = new(1.12f);
    internal float m_yOffsetIn = 14, m_durationIn = 0.15f, m_middleDelay = 0.12f, m_durationOut = 0.25f;
    internal TweenEase m_easeIn = TweenEase.OutQuad, m_easeOut = TweenEase.InOutQuad;

    // The look of a key that is cut away, laid over the present one.
    [Wired] internal Shape m_solvedBackImage = null!;
    [Wired] internal Glyphora m_solvedTextButton = null!;
    [Wired] internal CanvasGroup m_solvedCanvasGroup = null!;
    internal TweenFadeParameters m_preboosterFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.25f);
    internal float m_boosterAnimationStartDelay = 0.3f, m_positionBasedDelay = 0.5f;

    BaseKeyboardController? m_keyboardController;
    KeyboardVisualData m_visualData = new();
    Sequence? m_animation, m_completedLetterAnimation;
    /// <summary>
    /// At least 1, since PlayPreBoosterAnimation divides by it.
    /// </summary>
    float m_parentRectWidth = 1;

    /// <summary>In lower case.</summary>
    public string Symbol { get; private set; } = "";
    public EKeyStatus KeyboardSymbolStatus { get; private set; }
    public UiRect Transform => Rect;

    internal Button Button => m_button.m_targetButton;

    public void Init(BaseKeyboardController keyboardController, char symbol)
    {
        m_keyboardController = keyboardController;
        // Only the symbol used for matching is lowered; the labels keep the character as it was
        // given.
        Symbol = char.ToLower(symbol, CultureInfo.InvariantCulture).ToString();
        foreach (var label in (ReadOnlySpan<Glyphora>)[m_textButton, m_solvedTextButton, m_selectedTextButton]) label.SetText(symbol.ToString());
        m_parentRectWidth = Math.Max(keyboardController.Rect.Width, 1);
        m_button.AddListener(OnButtonClicked);
        m_button.PointerDown += m_selectedActivity.Activate;
        m_button.PointerUp += ResetSelection;
        m_button.ShowWidget();
    }

    public void Deinit()
    {
        // Each handler added in Init is taken off here. Without this, a second Init would make one
        // click count twice.
        m_button.RemoveListener(OnButtonClicked);
        m_button.PointerDown -= m_selectedActivity.Activate;
        m_button.PointerUp -= ResetSelection;
        m_button.HideWidget();
        StopAnimations();
    }

    public void InitVisualData(KeyboardVisualData visualData)
    {
        m_visualData = visualData;
        // The completion lights up in the text colour of a Used key. If there is no such entry,
        // the previous colour stays.
        m_backColorIn = visualData.GetKeyVisualData(EKeyStatus.Used)?.TextColor ?? m_backColorIn;
        m_selectedBackgroundImage.Color = visualData.BackgroundColor;
    }

    /// <summary>Lets go of the key.</summary>
    public void ResetSelection() => m_selectedActivity.Deactivate();

    public void SetStatus(EKeyStatus status, bool forceUpdate)
    {
        // Replaced before the comparison, so that the stored status is Default as well and a
        // repeated Used changes nothing.
        if (status == EKeyStatus.Used && m_keyboardController?.GetKeyboardConfig().DisableGreenKeys == true) status = EKeyStatus.Default;
        if (status == KeyboardSymbolStatus && !forceUpdate) return;
        KeyboardSymbolStatus = status;
        var visual = m_visualData.GetKeyVisualData(status);
        // Without visual data for the status only the sprite falls back to the default, and the
        // colours stay as they were.
        m_backImage.Sprite = visual?.BackgroundSprite ?? m_defaultBackSprite;
        if (visual is not null)
        {
            Paint(visual.TextColor, visual.BackgroundColor, visual.EdgeColor);
            m_selectedTextButton.Color = visual.TextColor;
        }
        SetInteractable(status != EKeyStatus.Solved);
    }

    /// <summary>A letter that is solved wherever it stands can't be pressed, whatever is asked for.</summary>
    public void SetInteractable(bool isActive)
    {
        m_canvasGroup.IsInteractable = m_button.Interactable = isActive && KeyboardSymbolStatus != EKeyStatus.Solved;
        // A key disabled while held may get no release, so its highlight is taken off here.
        if (!m_button.Interactable) ResetSelection();
    }

    /// <summary>Null for a key that looks solved already.</summary>
    public Tween? PlayLetterCompleted()
    {
        if (KeyboardSymbolStatus == EKeyStatus.Solved) return null;
        // Marked before the animation starts, so that an unforced update to Solved returns early
        // and doesn't paint over it.
        KeyboardSymbolStatus = EKeyStatus.Solved;
        SetInteractable(false);
        StopAnimations();
        Node.LocalScale = Vector3.One;

        // Read after StopAnimations: an earlier run that is killed puts the height back, so y is
        // the resting height and not one on the way up. The edge is the back colour taken a
        // quarter of the way to black.
        var (y, edgeIn) = (Rect.AnchoredPosition.Y, Color.Lerp(m_backColorIn, Color.Black, 0.25f));
        var solved = m_visualData.GetKeyVisualData(EKeyStatus.Solved) ?? new();
        var sequence = m_completedLetterAnimation = new Sequence(this);
        // Colours, scale and height change together. The whole run lasts 0.15 + 0.12 + 0.25 = 0.52
        // seconds with the default values.
        Change(m_textColorIn, m_backColorIn, edgeIn, m_scaleIn, y + m_yOffsetIn, m_durationIn, m_easeIn);
        sequence.Append(() =>
        {
            // Forced, because the status is Solved already and the call would otherwise return
            // before changing the sprite. It also paints the final colours, so the lit ones are
            // put back next for the fade to start from.
            SetStatus(EKeyStatus.Solved, forceUpdate: true);
            Paint(m_textColorIn, m_backColorIn, edgeIn);
        });
        sequence.AppendPause(m_middleDelay);
        Change(solved.TextColor, solved.BackgroundColor, solved.EdgeColor, Vector3.One, y, m_durationOut, m_easeOut);
        // Wherever it is stopped: the key may be back in its pool by then.
        return sequence.OnComplete(() => SetStatus(EKeyStatus.Solved, forceUpdate: false)).OnKill(() =>
        {
            Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = y };
            Node.LocalScale = Vector3.One;
        });

        void Change(Color text, Color back, Color edge, Vector3 scale, float to, float duration, TweenEase ease) => sequence
            .Append(m_textButton.ColorTo(text, duration).SetEase(ease))
            .Join(m_backImage.ColorTo(back, duration).SetEase(ease))
            .Join(Tween.To(m_backImage, static shape => shape.EdgeColor, static (shape, color) => shape.EdgeColor = color, edge, duration).SetEase(ease))
            .Join(Node.ScaleTo(scale, duration).SetEase(ease))
            .Join(Rect.MoveYTo(to, duration).SetEase(ease));
    }

    /// <summary>The letter is in no word of the level, and its key is cut away: those on the right later.</summary>
    public Tween PlayPreBoosterAnimation()
    {
        var solved = m_visualData.GetKeyVisualData(EKeyStatus.Solved) ?? new();
        m_solvedBackImage.Sprite = solved.BackgroundSprite ?? m_defaultBackSprite;
        m_solvedBackImage.Color = solved.BackgroundColor;
        m_solvedTextButton.Color = solved.TextColor;
        // The delay grows with x. At a width of 1000, a key at x 400 waits 0.3 + 0.4 * 0.5 = 0.5
        // seconds, and one at x 0 waits 0.3.
        return new Sequence(this)
            .AppendPause(m_boosterAnimationStartDelay + Rect.AnchoredPosition.X / m_parentRectWidth * m_positionBasedDelay)
            .Append(m_solvedCanvasGroup.DOFade(m_preboosterFadeParameters))
            .Append(() =>
            {
                // The overlay goes in the same step in which the key itself takes on the Solved
                // look, so the change can't be seen.
                m_solvedCanvasGroup.Alpha = 0;
                SetStatus(EKeyStatus.Solved, forceUpdate: true);
            });
    }

    protected override void OnDestroyed() => StopAnimations();

    void OnButtonClicked()
    {
        // The space after a word must not repeat a letter that was clicked.
        EventSystem.Current?.Select(null);
        // Such a click was aimed at what the keys have covered, so it gives neither a bounce nor a
        // letter.
        if (m_keyboardController?.IsClickedUnseen == true) return;
        // Quick clicks would otherwise leave two bounces working on the scale of the same node.
        m_animation?.Kill();
        m_animation = TweenAnimations.BounceAnimation(Node, m_animationDuration);
        m_keyboardController?.InvokeEventClickedKeyboard(Symbol);
    }

    void Paint(Color text, Color back, Color edge) => (m_textButton.Color, m_backImage.Color, m_backImage.EdgeColor) = (text, back, edge);

    void StopAnimations()
    {
        m_animation?.Kill();
        m_completedLetterAnimation?.Kill();
        // Also ends the sequences made with this key as their id, among them the pre-booster one,
        // which no field holds.
        Tweens.Kill(this);
        // A fade stopped halfway would leave the overlay partly visible over the key.
        m_solvedCanvasGroup.Alpha = 0;
    }
}
