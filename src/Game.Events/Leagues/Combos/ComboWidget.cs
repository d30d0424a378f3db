/*
 * Shows the multiplier and the time left, and plays the feedback when a combo changes. Create
 * builds the nodes and fills the wired fields; OnStart then subscribes and draws the first state.
 * UpdateVisual reads the combo and hands over to UpdateComboTimer, which sets the bar and the
 * embers. Ticks of the timer and the alarm after a loss go through that same method, so their
 * colours mix rather than overwrite each other.
 */
using System.Globalization;
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The multiplier of the combo, over a bar with the time that it leaves.</summary>
public sealed class ComboWidget : UiComponent
{
    /// <summary>
    /// Ties the effect made by CreateEffect to the ShowEffect call in OnComboChanged.
    /// </summary>
    const string EffectId = "combo_increase_wave";

    /// <summary>The bar is short: between its steps a level that rests need not be drawn.</summary>
    const int BarSteps = 32;

    [Wired] internal Glyphora m_multiplierText = null!;
    [Wired] internal Slider m_timerBar = null!;
    [Wired] internal Graphic m_fillImage = null!, m_increaseComboImage = null!;
    [Wired] internal ParticleSystem m_expiredComboParticles = null!;

    /// <summary>With so much of the time left, a few embers rise, and the bar begins to turn to <see cref="m_expiredFillColor"/>.</summary>
    internal float m_expiredTimerValue = 0.45f;

    internal Color m_expiredFillColor = Kit.Coral;

    readonly CompositeDisposable m_subscriptions = [];
    Color m_color = Kit.SoftInk;
    /// <summary>
    /// m_hasBar is worked out in UpdateVisual and reused by the timer's updates. m_isExpiring
    /// remembers the last state of the embers, so that they start and stop once.
    /// </summary>
    bool m_hasBar, m_isExpiring;

    /// <summary>How much of the bar's colour is still that of a step down or a mistake, from 1 to 0.</summary>
    float m_alarm;

    [Inject] IComboModuleCore Combo { get; set; } = null!;
    [Inject] ComboDataProvider Provider { get; set; } = null!;
    [Inject] IEffectsModule Effects { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public static Node Create(UiRect rect)
    {
        var widget = new ComboWidget();
        var bar = Kit.Progress(UiRect.Row(8, 8, 0, left: 24, right: 24), out widget.m_timerBar, Kit.Track);
        widget.m_fillImage = widget.m_timerBar.Fill!.Node.GetComponent<Graphic>()!;
        // Over the whole tile, of which the combo has only the lower half.
        var flash = Kit.Box(UiRect.Fill(bottom: -6, top: -50), Color.Clear, 36);
        widget.m_increaseComboImage = flash.GetComponent<Graphic>()!;
        return new("Combo", rect: rect)
        {
            widget, flash, bar,
            Kit.Text("", 26, out widget.m_multiplierText, FontWeight.Bold, Kit.SoftInk, UiRect.Row(36, -2)),
            new Node("Embers", rect: UiRect.Box(56, 4, 0, 14, Anchor.Bottom)) { (widget.m_expiredComboParticles = CreateEmbers()) },
        };
    }

    /// <summary>They don't last for as long as the player thinks: a level that rests isn't drawn.</summary>
    static ParticleSystem CreateEmbers() => new(new ParticleSettings
    {
        Sprite = Resources.Load<Sprite>("spark"),
        Duration = 1,
        Rate = 6,
        Area = new(56, 4),
        Life = (0.4f, 0.7f),
        Direction = (80, 100),
        Speed = (40, 80),
        Size = (16, 24),
        StartColor = Kit.Coral,
        SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
    }, playsByItself: false);

    /// <summary>
    /// Has no colour of its own: OnComboChanged tints it when it is shown.
    /// </summary>
    public static EffectData CreateEffect() => new(EffectId, new GameEffects.EffectTemplate(EffectId,
    [
        new()
        {
            Sprite = Resources.Load<Sprite>("spark"),
            Duration = 0.1f,
            Bursts = [new(0, 10)],
            Life = (0.3f, 0.55f),
            Speed = (260, 420),
            Drag = 0.98f,
            Size = (14, 26),
            SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        },
    ]));

    protected override void OnStart()
    {
        Signals.Listen<ComboInitializedSignal>(m_subscriptions, _ => UpdateVisual());
        Signals.Listen<ComboChangedSignal>(m_subscriptions, OnComboChanged);
        Combo.OnTimerUpdated += UpdateComboTimer;
        // A plain event, wrapped so that it ends together with the signals.
        m_subscriptions.Add(Disposable.Create(() => Combo.OnTimerUpdated -= UpdateComboTimer));
        // The combo may have been initialized before this widget listened.
        UpdateVisual();
    }

    protected override void OnDestroyed()
    {
        m_subscriptions.Dispose();
        // Otherwise the alarm's tween could go on writing to a widget that is gone.
        Tweens.Kill(this);
    }

    void UpdateVisual()
    {
        var multiplier = Combo.GetCurrentMultiplier();
        m_color = Provider.GetComboVisualData(Combo.GetCurrentComboValue())?.ProgressBarColor ?? Kit.SoftInk;
        // A multiplier of 1 leaves nothing to lose, so it gets no bar even when the rules use a
        // timer.
        m_hasBar = multiplier > 1 && Combo.Timer.UseComboTimer;
        m_multiplierText.SetText(string.Create(CultureInfo.InvariantCulture, $"x{multiplier:0.0}"));
        m_multiplierText.Color = m_color;
        UpdateComboTimer(Combo.Timer.GetCurrentTimerValue());
    }

    void UpdateComboTimer(float share)
    {
        // Rounds up to a step: 0.51 becomes 17/32, and the bar is empty only when no time is left.
        share = MathF.Ceiling(share * BarSteps) / BarSteps;
        // Without a bar, any alarm above 0 rounds up to a full one, so that its fading colour has
        // something to show on. It empties when the alarm reaches 0.
        m_timerBar.Value = m_hasBar ? share : MathF.Ceiling(m_alarm);
        // From 0.45 up this is the combo's own colour; at 8/32 it is about 56% of it, the rest
        // coral.
        var color = m_hasBar ? Color.Lerp(m_expiredFillColor, m_color, Math.Min(share / m_expiredTimerValue, 1)) : Kit.Track;
        m_fillImage.Color = Color.Lerp(color, m_expiredFillColor, m_alarm);

        // The first step under the limit is 14/32, about 0.44. At 0 the embers go out, as the time
        // is over.
        var isExpiring = m_hasBar && share > 0 && share <= m_expiredTimerValue;
        if (isExpiring == m_isExpiring) return;
        m_isExpiring = isExpiring;
        if (isExpiring)
        {
            m_expiredComboParticles.Play();
            return;
        }
        m_expiredComboParticles.Stop();
        m_expiredComboParticles.Clear();
    }

    void OnComboChanged(ComboChangedSignal signal)
    {
        var text = m_multiplierText.Node;
        // Must come before the values are put back: a tween still running would write over them,
        // and a killed one leaves them half way.
        Tweens.Kill(this);
        (text.LocalScale, m_alarm, m_increaseComboImage.Color) = (Vector3.One, signal.IsIncrease ? 0 : 1, Color.Clear);
        // Needs the new m_alarm for the bar, and sets the m_color that the effect and the flash
        // use below.
        UpdateVisual();
        if (signal.IsIncrease && Provider.IsNewCombo(signal.ComboValue)) Effects.ShowEffect(EffectId, text.Position, inUI: true)?.SetColor(m_color);

        var sequence = new Sequence(this).Append(text.ScaleTo(signal.IsIncrease ? 1.25f : 0.8f, 0.1f)).Append(text.ScaleTo(1, 0.2f).SetEase(TweenEase.OutBack));
        if (signal.IsIncrease) return;
        // Starts at 0, beside the scaling. It redraws the bar itself, because a frozen or stopped
        // timer may send no update while the alarm fades.
        sequence.Insert(0, Tween.FromTo(1f, 0f, 0.5f, alarm =>
        {
            m_alarm = alarm;
            UpdateComboTimer(Combo.Timer.GetCurrentTimerValue());
        }));
        if (signal.FromMistake) PlayMistakeFlash(sequence);
    }

    /// <summary>
    /// Call it after UpdateVisual, whose text colour it replaces for a moment.
    /// </summary>
    void PlayMistakeFlash(Sequence sequence)
    {
        (m_multiplierText.Color, m_increaseComboImage.Color, m_increaseComboImage.Node.LocalScale) = (m_expiredFillColor, m_expiredFillColor.WithAlpha(0.35f), Vector3.One);
        // The flash holds for 0.15, then fades, grows and gives the text its colour back by 0.5,
        // when the alarm ends too.
        sequence.Insert(0.15f, m_increaseComboImage.FadeTo(0, 0.35f)).Insert(0.15f, m_increaseComboImage.Node.ScaleTo(1.12f, 0.35f))
            .Insert(0.15f, m_multiplierText.ColorTo(m_color, 0.35f));
    }
}
