/*
 * Runs independent sequences after ShowWidget: a fade-in of the whole widget, an endless pulse of
 * the dot and, after a short pause, an endless round of texts. Each round sets a text, slides it
 * in, lets its dots grow and slides it out. All sequences are created with this component, which
 * is how HideWidget ends them with a single kill.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>A dot that breathes, and below it short texts that take turns.</summary>
public sealed class GameplayLoadingWidget : UiComponent
{
    /// <summary>The next text. The next panel goes on where the last one stopped.</summary>
    static int s_subTextIndex;

    [Wired] internal CanvasGroup m_canvasGroup = null!, m_subTitleCanvasGroup = null!;
    [Wired] internal UiRect m_subTitleRectTransform = null!;
    [Wired] internal Glyphora m_subTitleText = null!;
    [Wired] internal TextDotAnimation m_textDotAnimation = null!;
    [Wired] internal ManualLayoutGroup m_manualLayoutGroup = null!;
    [Wired] internal Graphic m_dotImage = null!;

    internal TweenFadeParameters m_showFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.2f);
    internal float m_startDelay = 0.1f, m_switchDelay = 1.6f;
    internal TweenAnchorMoveParameters m_moveInParameters = new TweenAnchorMoveParameters { DefaultPosition = new(0, -40) }.Lasting(0.25f, TweenEase.OutQuad);
    internal TweenFadeParameters m_fadeInParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.25f);
    internal TweenAnchorMoveParameters m_moveOutParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, 40) }.Lasting(0.2f, TweenEase.InQuad);
    internal TweenFadeParameters m_fadeOutParameters = new TweenFadeParameters().Lasting(0.2f);
    internal TweenScaleParameters m_dotScaleInParameters = new TweenScaleParameters { Scale = new(1.25f) }.Lasting(0.5f, TweenEase.InOutSine);
    internal TweenFadeParameters m_dotFadeInParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.5f);
    internal TweenScaleParameters m_dotScaleOutParameters = new TweenScaleParameters { Scale = new(0.8f) }.Lasting(0.5f, TweenEase.InOutSine);
    internal TweenFadeParameters m_dotFadeOutParameters = new TweenFadeParameters { Alpha = 0.45f }.Lasting(0.5f);

    [Inject] GameplayLoadingRemoteConfig RemoteConfig { get; set; } = null!;

    public void ShowWidget()
    {
        new Sequence(this).Append(m_canvasGroup.DOFade(m_showFadeParameters));
        // PlayLoopAnimation is appended as a callback, so the text rounds are built only when the
        // 0.1 second pause is over.
        new Sequence(this).AppendPause(m_startDelay).Append(PlayLoopAnimation);
        // A pulse lasts one second: half to grow to 1.25 at full alpha, half to shrink to 0.8 at
        // alpha 0.45. Join runs each fade alongside its scaling.
        new Sequence(this)
            .Append(m_dotImage.Node.DOScale(m_dotScaleInParameters)).Join(m_dotImage.DOFade(m_dotFadeInParameters))
            .Append(m_dotImage.Node.DOScale(m_dotScaleOutParameters)).Join(m_dotImage.DOFade(m_dotFadeOutParameters))
            .SetLoops(-1);
    }

    public void HideWidget() => Tweens.Kill(this);

    protected override void OnAwake()
    {
        m_canvasGroup.Alpha = m_showFadeParameters.DefaultAlpha;
        ResetSubtitle();
    }

    protected override void OnDestroyed() => HideWidget();

    /// <summary>
    /// With the default values a round takes 2.05 seconds: 0.25 to come in, 1.6 standing with
    /// growing dots, 0.2 to leave.
    /// </summary>
    void PlayLoopAnimation() => new Sequence(this)
        .Append(() =>
        {
            // The last round left the text at (0, 40), so it goes back to (0, -40) before it
            // slides in again.
            ResetSubtitle();
            // The new words are set before the method's first await, so they are there when the
            // slide begins; only the layout follows a frame later.
            UpdateSubtitleText().Forget();
        })
        .Append(m_subTitleRectTransform.DOAnchorPos(m_moveInParameters)).Join(m_subTitleCanvasGroup.DOFade(m_fadeInParameters))
        .Append(m_textDotAnimation.StartAnimation)
        .AppendPause(m_switchDelay)
        .Append(m_textDotAnimation.StopAnimation)
        .Append(m_subTitleRectTransform.DOAnchorPos(m_moveOutParameters)).Join(m_subTitleCanvasGroup.DOFade(m_fadeOutParameters))
        .SetLoops(-1);

    void ResetSubtitle()
    {
        m_subTitleCanvasGroup.Alpha = m_fadeInParameters.DefaultAlpha;
        m_subTitleRectTransform.AnchoredPosition = m_moveInParameters.DefaultPosition;
    }

    async Task UpdateSubtitleText()
    {
        if (RemoteConfig.SubTextList is not { Count: > 0 } texts) return;
        // The index is checked before use, because the static value may come from a longer list:
        // index 3 with two texts starts again at 0. With a single text, each round shows that one.
        if (s_subTextIndex >= texts.Count) s_subTextIndex = 0;
        m_textDotAnimation.StopAnimation();
        m_subTitleText.SetText(Terms.Translate(texts[s_subTextIndex++]));
        // The fitted width of the new words is known only after a frame, and the layout needs it
        // to place the dots.
        await Wait.NextFrame(DestroyToken);
        m_manualLayoutGroup.Recalculate();
    }
}
