/*
 * Draws one dot of a row and reports its index when clicked. A click does not change the look by
 * itself: it raises OnButtonClick, and the owner answers with SetSelected. The owner also gives
 * the index and the position after the template has built the nodes.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>Stands for one saying of a level of several stages.</summary>
public sealed class ComplexLevelProgressQuoteButtonWidget : UiComponent
{
    [Wired] internal Button m_button = null!;
    [Wired] internal Node m_scaleRoot = null!;
    [Wired] internal Graphic m_iconImage = null!;
    internal float m_selectedScale = 1, m_unselectedScale = 0.6f, m_selectedIconAlpha = 1, m_unselectedIconAlpha = 0.4f, m_changeStateDuration = 0.2f;
    internal TweenEase m_changeStateEase = TweenEase.OutCubic;

    /// <summary>
    /// Stays 0 until Initialize is called, so the owner has to set it before clicks can be told
    /// apart.
    /// </summary>
    int m_currentQuoteIndex;
    Sequence? m_sequence;

    public event Action<int>? OnButtonClick;

    public void Initialize(int quoteIndex) => m_currentQuoteIndex = quoteIndex;

    public void SetPosition(Vector2 position) => Rect.AnchoredPosition = position;

    public void SetSelected(bool selected, bool immediate)
    {
        // Killed for an immediate change too, since a sequence still running would overwrite the
        // scale and alpha set below.
        m_sequence?.Kill();
        var (scale, alpha) = selected ? (m_selectedScale, m_selectedIconAlpha) : (m_unselectedScale, m_unselectedIconAlpha);
        if (immediate)
        {
            m_scaleRoot.LocalScale = new(scale);
            m_iconImage.Color = m_iconImage.Color.WithAlpha(alpha);
            return;
        }
        // Join lets the fade run beside the scaling, so both end after m_changeStateDuration.
        m_sequence = new Sequence(this)
            .Append(m_scaleRoot.ScaleTo(scale, m_changeStateDuration).SetEase(m_changeStateEase))
            .Join(m_iconImage.FadeTo(alpha, m_changeStateDuration).SetEase(m_changeStateEase));
    }

    protected override void OnAwake() => m_button.Clicked += OnButtonClicked;

    protected override void OnDestroyed()
    {
        m_button.Clicked -= OnButtonClicked;
        m_sequence?.Kill();
    }

    void OnButtonClicked() => OnButtonClick?.Invoke(m_currentQuoteIndex);
}

sealed class ComplexLevelProgressQuoteButtonTemplate : Template<ComplexLevelProgressQuoteButtonWidget>
{
    /// <summary>
    /// The anchor is the middle of the parent's left edge and the pivot the button's centre, so the
    /// x given to SetPosition is the distance from that edge to the middle of the dot.
    /// </summary>
    protected override Node Build(ComplexLevelProgressQuoteButtonWidget widget) => new("Saying", rect: UiRect.Box(72, 72, anchor: new(0, 0.5f), pivot: new(0.5f)))
    {
        // Only the inner dot hangs under m_scaleRoot, so the outer node keeps its 72 by 72 when an
        // unselected dot shrinks to 0.6 of its 26.
        widget,
        new TouchArea(),
        (widget.m_button = new Button { Transition = ControlTransition.None }),
        new ButtonClickSound(),
        (widget.m_scaleRoot = new Node("Dot", rect: UiRect.Box(26, 26)) { (widget.m_iconImage = new Shape { Color = Kit.Gold, Corners = Corners.Round, RaycastTarget = false }) }),
    };
}
