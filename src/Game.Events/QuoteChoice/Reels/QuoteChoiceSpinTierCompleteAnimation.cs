using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The frame of a reel. When a tier is reached, its name covers the reel for a moment, and the frame takes its colour.</summary>
public sealed class QuoteChoiceSpinTierCompleteAnimation : UiComponent
{
    [Wired] internal Shape m_frameImage = null!, m_tierBackground = null!;
    [Wired] internal Glyphora m_tierText = null!;
    [Wired] internal CanvasGroup m_banner = null!;

    public void SetFrame(int tier) => m_frameImage.BorderColor = QuoteChoiceTierVisualData.Of(tier).ProgressBarColor;

    /// <param name="middleCallback">Called while the reel is covered.</param>
    public Task PlayUnlockTierAnimation(int tier, CancellationToken token, Action middleCallback)
    {
        var look = QuoteChoiceTierVisualData.Of(tier);
        m_tierBackground.Color = look.ProgressBarColor;
        m_tierText.SetText(Terms.Translate(look.CompletetKey));
        return new Sequence(this)
            .Append(m_banner.FadeTo(1, Kit.ArriveTime)).Join(Node.ScaleTo(1.06f, Kit.ArriveTime).SetEase(TweenEase.OutBack))
            .Append(() => SetFrame(tier)).Append(middleCallback).AppendPause(0.45f)
            .Append(m_banner.FadeTo(0, Kit.ArriveTime)).Join(Node.ScaleTo(1, Kit.ArriveTime))
            .WaitAsync(token);
    }
}
