/*
 * Draws the badge that tells how many hints are left. UpdateView picks one of three faces from the
 * count and from whether help is free; the two Play methods add short animations on top. Each
 * refresh hides the extra booster's sign, so PlayExtraRwActivateAnimation has to come after
 * UpdateView to be seen. The animations carry this widget as their id, by which DeInitialize and
 * OnDestroyed end them.
 */
using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play.Hints;

/// <summary>The number on the hint button; without hints, the sign that a video brings new ones, or a plus where they cost nothing.</summary>
public sealed class HintCounterWidget : UiComponent
{
    [Wired] internal Node m_adsCounter = null!;
    [Wired] internal Glyphora m_defaultCounterText = null!;
    [Wired] internal Graphic m_counterBackgroundDefault = null!, m_counterBackgroundAds = null!;
    /// <summary>
    /// When false, UpdateView still writes the number but leaves its node shown or hidden as it
    /// was.
    /// </summary>
    internal bool m_updateCounterActivity = true;

    // What a booster adds to a video.
    [Wired] internal Node m_extraRWBoosterRoot = null!;
    [Wired] internal Node m_boosterAdsCounter = null!;
    [Wired] internal Glyphora m_boosterAdsCounterText = null!;
    [Wired] internal UiRect m_boosterAdsCounterTextRoot = null!;
    /// <summary>
    /// The sign swells from 1 to 1.25 and shrinks back to 1, each in 0.2 seconds.
    /// </summary>
    internal TweenScaleParameters m_adsCounterScaleInParameters = Pop(1.25f), m_adsCounterScaleOutParameters = Pop(1);
    internal float m_extraRwTextStartDelay = 0.3f;
    /// <summary>
    /// The delay of 0.6 seconds before the text shrinks is the time to read it. The position below
    /// waits as long, so both leave together.
    /// </summary>
    internal TweenScaleParameters m_adsTextScaleInParameters = Pop(1, from: 0), m_adsTextScaleOutParameters = Pop(0).Lasting(0.25f, TweenEase.InQuad, delay: 0.6f);
    internal TweenAnchorMoveParameters m_adsTextAnchorPosInParameters =
        new TweenAnchorMoveParameters { TargetPosition = new(0, 70) }.Lasting(0.25f, TweenEase.OutQuad);
    internal TweenAnchorMoveParameters m_adsTextAnchorPosOutParameters =
        new TweenAnchorMoveParameters { TargetPosition = new(0, 110) }.Lasting(0.25f, TweenEase.InQuad, delay: 0.6f);

    internal float m_textScaleBounce = 1.35f, m_bounceDurationIn = 0.12f, m_bounceDurationOut = 0.2f;
    internal TweenEase m_bounceDurationInEase = TweenEase.OutQuad, m_bounceDurationOutEase = TweenEase.InOutQuad;

    Sequence? m_bounce;

    [Inject] ILevelBoosterCore LevelBoosterCore { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    public void UpdateView(int hintCount)
    {
        // With 3 hints the badge shows "3"; with 0 and free help a "+"; with 0 otherwise the video
        // sign, while the number is hidden. A negative count is taken as 0 hints.
        var (hasHints, isFree) = (hintCount > 0, hintCount < 1 && NoAdsProvider.HasFreeHelp);
        if (m_updateCounterActivity) m_defaultCounterText.Node.ActiveSelf = hasHints || isFree;
        SetAdsCounterActive(!hasHints && !isFree);
        m_defaultCounterText.SetText(isFree ? "+" : hintCount.ToString(CultureInfo.InvariantCulture));
        m_counterBackgroundDefault.Enabled = hasHints || isFree;
    }

    public void SetAdsCounterActive(bool isActive)
    {
        // Done whichever way isActive goes, so an ordinary refresh always takes the booster's sign
        // away.
        m_extraRWBoosterRoot.ActiveSelf = false;
        m_counterBackgroundAds.Enabled = isActive;
        m_adsCounter.ActiveSelf = isActive;
    }

    public void PlayBounceAnimation()
    {
        // Kills only the last bounce, so a booster animation that is running goes on. The scale is
        // then set back to 1, or quick repeats would start from a swollen number.
        m_bounce?.Kill();
        m_defaultCounterText.Node.LocalScale = Vector3.One;
        m_bounce = new Sequence(this)
            .Append(m_defaultCounterText.Node.ScaleTo(m_textScaleBounce, m_bounceDurationIn).SetEase(m_bounceDurationInEase))
            .Append(m_defaultCounterText.Node.ScaleTo(1, m_bounceDurationOut).SetEase(m_bounceDurationOutEase));
    }

    public void PlayExtraRwActivateAnimation()
    {
        if (!LevelBoosterCore.IsBoosterActive(EGameBoosterType.ExtraRwHint)) return;
        m_extraRWBoosterRoot.ActiveSelf = true;
        // Shows the booster's own count: 2 gives "+2".
        m_boosterAdsCounterText.SetText($"+{LevelBoosterCore.GetActiveBoosterCount(EGameBoosterType.ExtraRwHint)}");
        // Puts sign and text back to where their tweens start, since an earlier run may have left
        // them elsewhere.
        m_boosterAdsCounter.LocalScale = m_adsCounterScaleInParameters.DefaultScale;
        var text = m_boosterAdsCounterTextRoot;
        text.Node.LocalScale = m_adsTextScaleInParameters.DefaultScale;
        text.AnchoredPosition = m_adsTextAnchorPosInParameters.DefaultPosition;
        text.Node.ActiveSelf = false;
        // Two sequences side by side: the sign pops at once, while the text stays inactive for 0.3
        // seconds, then grows as it rises to 70, waits, and shrinks on its way to 110.
        new Sequence(this).Append(m_boosterAdsCounter.DOScale(m_adsCounterScaleInParameters)).Append(m_boosterAdsCounter.DOScale(m_adsCounterScaleOutParameters));
        new Sequence(this)
            .AppendPause(m_extraRwTextStartDelay)
            .Append(() => text.Node.ActiveSelf = true)
            .Append(text.Node.DOScale(m_adsTextScaleInParameters)).Join(text.DOAnchorPos(m_adsTextAnchorPosInParameters))
            .Append(text.Node.DOScale(m_adsTextScaleOutParameters)).Join(text.DOAnchorPos(m_adsTextAnchorPosOutParameters));
    }

    public void DeInitialize() => Tweens.Kill(this);

    protected override void OnDestroyed() => Tweens.Kill(this);

    static TweenScaleParameters Pop(float scale, float from = 1) =>
        new TweenScaleParameters { Scale = new(scale), DefaultScale = new(from) }.Lasting(0.2f, TweenEase.OutQuad);
}
