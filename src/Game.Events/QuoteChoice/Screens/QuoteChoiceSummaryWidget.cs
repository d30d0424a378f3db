using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The slip of paper below the reels that says in words what they show. It makes way while they spin.</summary>
public sealed class QuoteChoiceSummaryWidget : UiComponent
{
    const float HiddenY = 70;

    [Wired] internal CanvasGroup m_paper = null!;
    [Wired] internal Glyphora m_themeText = null!, m_detailsText = null!;

    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;
    [Inject] QuoteChoiceEventBundleProvider Bundles { get; set; } = null!;

    public void ShowSummary()
    {
        var drawn = Storage.CurrentLevelData;
        var (length, mood) = (QuoteChoiceVisualData.Of(drawn.Length), QuoteChoiceVisualData.Of(drawn.Mood));
        Show(Bundles.GetBundle(drawn.BundleId)?.ThemeDescription ?? "", $"{Terms.Translate(length.NameKey)}  ·  {Terms.Translate(mood.NameKey)}");
    }

    /// <summary>In place of a saying's description.</summary>
    public void ShowNote(string term) => Show(Terms.Translate(term), Terms.Translate($"{term}_note"));

    public void PlayPaperHideAnimation() => Move(HiddenY, alpha: 0, TweenEase.InQuad);

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Show(string text, string details)
    {
        m_themeText.SetText(text);
        m_detailsText.SetText(details);
        m_paper.Rect.AnchoredPosition = new(0, HiddenY);
        Move(0, alpha: 1, TweenEase.OutBack);
    }

    void Move(float y, float alpha, TweenEase ease)
    {
        Tweens.Kill(this);
        new Sequence(this).Append(m_paper.Rect.MoveYTo(y, Kit.ArriveTime).SetEase(ease)).Join(m_paper.FadeTo(alpha, Kit.ArriveTime));
    }
}
