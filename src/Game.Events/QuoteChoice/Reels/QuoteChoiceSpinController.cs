using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The three reels of the event's panel, side by side.</summary>
public sealed class QuoteChoiceSpinController : UiComponent
{
    [Wired] internal QuoteChoiceSpinElement[] m_spinElements = null!;
    [Wired] internal TutorialHandController m_tutorialHand = null!;

    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public IReadOnlyList<QuoteChoiceSpinElement> SpinElements => m_spinElements;

    public QuoteChoiceSpinElement this[EQuoteChoiceSpinCategory category] => m_spinElements.First(reel => reel.Category == category);

    public void Initialize()
    {
        foreach (var reel in m_spinElements)
        {
            reel.Initialize();
            reel.m_rerollWidget.Hide();
            reel.m_tierCompleteAnimation.SetFrame(Storage.Data.CurrentTier);
        }
    }

    /// <summary>The reels are at rest on a saying.</summary>
    public void ShowButtons() => Array.ForEach(m_spinElements, reel => reel.m_rerollWidget.Show(reel.IsLastElement));

    public void SetTutorialActive(bool isActive)
    {
        var button = m_spinElements.Select(reel => reel.m_rerollWidget.Node.FindBelow<UIButtonWidget>()).FirstOrDefault(found => found is not null);
        if (isActive && button is not null) m_tutorialHand.PointAt(button.Node, shift: new(40, -24, 0));
        else m_tutorialHand.Withdraw();
    }

    public Task StartSpin(CancellationToken token) => All(reel => reel.Spin(isRespin: false, token));

    /// <summary>The others move on by one where a new theme lacks what they show.</summary>
    public async Task Respin(EQuoteChoiceSpinCategory category, CancellationToken token)
    {
        foreach (var reel in m_spinElements) reel.m_rerollWidget.SetInteractable(false);
        await this[category].Spin(isRespin: true, token);
        token.ThrowIfCancellationRequested();
        await All(reel => reel.Category != category && HasChanged(reel.Category) ? reel.RespinOneItem(token) : Task.CompletedTask);
    }

    public void Lock()
    {
        foreach (var reel in m_spinElements)
        {
            reel.IsLocked = true;
            reel.Initialize();
        }
    }

    public Task PlayLockAnimation(CancellationToken token) => All(reel => reel.Shown.PlayLockAnimation(token));
    public Task PlayLockSpinAnimation(CancellationToken token) => All(reel => reel.Shown.PlayLockSpinAnimation(token));
    public Task PlayUnlockTierAnimation(int tier, bool isLocked, CancellationToken token) => All(reel => reel.PlayUnlockTierAnimation(tier, isLocked, token));
    public void PlayCompletedAnimation(CancellationToken token) => Array.ForEach(m_spinElements, reel => reel.PlayCompletedAnimation(token));

    bool HasChanged(EQuoteChoiceSpinCategory category) => category switch
    {
        EQuoteChoiceSpinCategory.Length => Storage.LastLength != Storage.CurrentLevelData.Length,
        EQuoteChoiceSpinCategory.Mood => Storage.LastMood != Storage.CurrentLevelData.Mood,
        _ => false,
    };

    Task All(Func<QuoteChoiceSpinElement, Task> play) => Task.WhenAll(m_spinElements.Select(play).ToList());
}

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
