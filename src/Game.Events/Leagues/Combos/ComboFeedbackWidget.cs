using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Screens.Layouts;
using Zarnock.Game.Ui;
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
    internal TweenFadeParameters m_fadeOutParameters = new TweenFadeParameters().Lasting(0.25f, delay: 0.6f);
    internal TweenScaleParameters m_scaleInParameters = new TweenScaleParameters { Scale = new(1.1f), DefaultScale = new(0.5f) }.Lasting(0.15f, TweenEase.OutQuad);
    internal TweenScaleParameters m_scaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.1f);
    internal TweenScaleParameters m_scaleEndParameters = new TweenScaleParameters { Scale = new(0.9f) }.Lasting(0.2f, TweenEase.InQuad, delay: 0.55f);

    [Inject] PoolManager PoolManager { get; set; } = null!;
    [Inject] ComboRemoteConfig ComboRemoteConfig { get; set; } = null!;

    /// <param name="phrase">A term of the translations.</param>
    public void ShowWidget(string phrase, int comboValue)
    {
        Tweens.Kill(this);
        m_targeTransform.AnchoredPosition += new Vector2(0, m_yOffset);
        m_feedbackText.SetText(Terms.Translate(phrase));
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

    protected override void OnDestroyed() => Tweens.Kill(this);

    void End()
    {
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

/// <summary>A ribbon as long as its words, whose ends are folded behind it, with sparks at both.</summary>
sealed class ComboFeedbackTemplate : Template<ComboFeedbackWidget>
{
    const float Shortest = 240, Longest = 620, Height = 90, Drop = 18, EndWidth = 76, Fold = 26;

    protected override Node Build(ComboFeedbackWidget widget)
    {
        var ground = new Shape { Color = Kit.Plum, Corners = 8, RaycastTarget = false };
        var (left, right, leftTip, rightTip) = (End(widget, -1), End(widget, 1), Tip(-1), Tip(1));
        widget.m_mainImage = ground;
        widget.m_effectTemplate = Template.Of<ComboSparksTemplate>();
        widget.m_effectPoints = [left, right];
        var text = Kit.Text("", 44, out widget.m_feedbackText, FontWeight.ExtraBold, Color.White, UiRect.Box(100, 60));
        widget.m_feedbackText.WordWrap = false;
        text.Add(new SizeFitter { Width = SizeFit.Preferred });
        widget.m_layoutRebuilderWidget = new() { m_rebuildTransforms = [text.Rect!], m_targetTransform = text.Rect };
        return new("Praise", rect: widget.m_targeTransform = UiRect.Box(Shortest, Height))
        {
            widget,
            widget.m_layoutRebuilderWidget,
            new LayoutSizeChangerWidget
            {
                m_rebuilderWidget = widget.m_layoutRebuilderWidget, m_targetTransform = widget.m_targeTransform,
                m_offset = new(80, 0), m_minSize = new(Shortest, Height), m_maxSize = new(Longest, Height),
            },
            (widget.m_boundsKeeper = new() { m_targetTransform = widget.m_targeTransform, m_leftPoint = leftTip.Rect!, m_rightPoint = rightTip.Rect!, m_resetAnchoredPos = false }),
            (widget.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }),
            leftTip,
            rightTip,
            left,
            right,
            new Node("Ribbon", rect: UiRect.Fill()) { ground },
            text,
        };
    }

    /// <summary>How far the ribbon reaches, with its ends.</summary>
    static Node Tip(int side) => new("Tip", rect: UiRect.Box(0, 0, side * (EndWidth - Fold), 0, side < 0 ? Anchor.Left : Anchor.Right, Anchor.Center));

    /// <summary>Drawn for the left side.</summary>
    static Node End(ComboFeedbackWidget widget, int side)
    {
        var (tail, fold) = (Part("ribbon-end"), Part("ribbon-fold"));
        widget.m_sideImages = [.. widget.m_sideImages, tail];
        widget.m_triangleImages = [.. widget.m_triangleImages, fold];
        var end = new Node("End", rect: UiRect.Box(EndWidth, Height, side * (EndWidth / 2 - Fold), -Drop, side < 0 ? Anchor.Left : Anchor.Right, Anchor.Center))
        {
            tail,
            new Node("Fold", rect: UiRect.Box(Fold, Drop, 0, 0, Anchor.BottomRight)) { fold },
        };
        end.LocalScale = new(-side, 1, 1);
        return end;

        static Image Part(string name) => new(Resources.Load<Sprite>(name)) { RaycastTarget = false };
    }
}

sealed class ComboSparksTemplate : Template<EffectPoolableItem>
{
    protected override Node Build(EffectPoolableItem effect)
    {
        var sparks = new ParticleSystem(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), Bursts = [new(0, 7)], Duration = 0.1f, Life = (0.4f, 0.7f), Speed = (260, 520), Drag = 0.95f, Size = (18, 32),
            Spin = (-120, 120), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false);
        (effect.m_particleSystems, effect.m_autoDeactivate, effect.m_deactivateDelay) = ([sparks], true, 1);
        return new("Sparks") { effect, sparks };
    }
}
