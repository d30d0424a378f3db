/*
 * Plays one praise from start to finish. The caller must set the node's position first, since
 * ShowWidget lifts the label from where it stands, fits it to the phrase, keeps it on the screen,
 * spawns sparks at both ends and colours it by the combo's value. One sequence then moves, scales
 * and fades it at the same time. Its completion calls End, which restores the resting state and
 * disposes the widget for its next use.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Screens.Layouts;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Praises a combo over the cell that made it, and goes back to its pool.</summary>
public sealed class ComboFeedbackWidget : PoolableItem
{
    [Wired] internal UiRect m_targeTransform = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Glyphora m_feedbackText = null!;
    [Wired] internal LayoutRebuilderWidget m_layoutRebuilderWidget = null!;
    [Wired] internal UIScreenBoundsKeeper m_boundsKeeper = null!;
    internal float m_yOffset = 90;
    internal ITemplate<EffectPoolableItem>? m_effectTemplate;
    internal Node[] m_effectPoints = [];
    internal Graphic? m_mainImage;
    internal Graphic[] m_sideImages = [], m_triangleImages = [];
    /// <summary>By how far the label rises.</summary>
    internal Vector2 m_anchorMoveOffset = new(0, 80);
    internal float m_moveDuration = 1;
    internal TweenFadeParameters m_fadeInParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.15f);
    /// <summary>
    /// With the fade-in this makes 0.15 + 0.6 + 0.25 = 1, the length of the move.
    /// </summary>
    internal TweenFadeParameters m_fadeOutParameters = new TweenFadeParameters().Lasting(0.25f, delay: 0.6f);
    internal TweenScaleParameters m_scaleInParameters = new TweenScaleParameters { Scale = new(1.1f), DefaultScale = new(0.5f) }.Lasting(0.15f, TweenEase.OutQuad);
    internal TweenScaleParameters m_scaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.1f);
    /// <summary>
    /// The three scalings end together with the move as well: 0.15 + 0.1 + 0.55 + 0.2 = 1.
    /// </summary>
    internal TweenScaleParameters m_scaleEndParameters = new TweenScaleParameters { Scale = new(0.9f) }.Lasting(0.2f, TweenEase.InQuad, delay: 0.55f);

    [Inject] PoolManager PoolManager { get; set; } = null!;
    [Inject] ComboRemoteConfig ComboRemoteConfig { get; set; } = null!;

    /// <param name="phrase">A term of the translations.</param>
    public void ShowWidget(string phrase, int comboValue)
    {
        // The sequence below is created under this widget, so a leftover one is stopped before it
        // can pull against the new one.
        Tweens.Kill(this);
        m_targeTransform.AnchoredPosition += new Vector2(0, m_yOffset);
        m_feedbackText.SetText(Terms.Translate(phrase));
        // The width must fit the new phrase before the bounds are checked, and the sparks need the
        // final place of the ends.
        m_layoutRebuilderWidget.Rebuild();
        m_boundsKeeper.UpdateElementInScreenBounds();
        PlayEffects();
        ShowColors(comboValue);

        var node = m_targeTransform.Node;
        (node.LocalScale, m_canvasGroup.Alpha) = (m_scaleInParameters.DefaultScale, m_fadeInParameters.DefaultAlpha);
        new Sequence(this)
            .Insert(0, m_targeTransform.MoveTo(m_targeTransform.AnchoredPosition + m_anchorMoveOffset, m_moveDuration).SetEase(TweenEase.OutCubic))
            .Insert(0, new Sequence().Append(node.DOScale(m_scaleInParameters)).Append(node.DOScale(m_scaleOutParameters)).Append(node.DOScale(m_scaleEndParameters)))
            .Insert(0, new Sequence().Append(m_canvasGroup.DOFade(m_fadeInParameters)).Append(m_canvasGroup.DOFade(m_fadeOutParameters)))
            .OnComplete(End);
    }

    /// <summary>
    /// Stops a running sequence, whose tweens would otherwise go on with a destroyed node.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    void End()
    {
        // Done before Dispose, after which the pool may hand the widget out again.
        m_targeTransform.AnchoredPosition = default;
        (m_targeTransform.Node.LocalScale, m_canvasGroup.Alpha) = (Vector3.One, m_fadeInParameters.DefaultAlpha);
        Dispose();
    }

    void PlayEffects()
    {
        if (m_effectTemplate is null) return;
        foreach (var point in m_effectPoints)
        {
            var effect = PoolManager.Spawn(m_effectTemplate);
            // The sparks hang beside the praise, not in it, so they don't rise, scale or fade with
            // it.
            effect.Node.SetParent(Node.Parent, keepWorldPlacement: false);
            (effect.Node.Position, effect.Node.Rotation) = (point.Position, point.Rotation);
            effect.Node.MoveFirst();
            effect.PlayEffect();
        }
    }

    void ShowColors(int comboValue)
    {
        if (ComboRemoteConfig.GetComboVisualData(comboValue) is not { } visual) return;
        m_mainImage?.Color = visual.FeedbackMainColor;
        foreach (var image in m_sideImages) image.Color = visual.FeedbackSideColor;
        foreach (var image in m_triangleImages) image.Color = visual.FeedbackTriangleColor;
    }
}
