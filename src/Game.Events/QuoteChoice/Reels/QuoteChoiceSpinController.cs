/*
 * Works the panel's reels as one: a call goes to all of them together, and a returned task ends
 * when the last reel is done. Respin differs, as it turns one reel first and then moves the others
 * only where the drawn value has changed. Initialize hides the reroll buttons, ShowButtons brings
 * them back once the reels rest, and Respin disables them, so ShowButtons is needed again after
 * it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The three reels of the event's panel, side by side.</summary>
public sealed class QuoteChoiceSpinController : UiComponent
{
    [Wired] internal QuoteChoiceSpinElement[] m_spinElements = null!;
    [Wired] internal TutorialHandController m_tutorialHand = null!;

    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public IReadOnlyList<QuoteChoiceSpinElement> SpinElements => m_spinElements;

    /// <summary>
    /// Throws when no reel has the category, so each one that is asked for must be wired.
    /// </summary>
    public QuoteChoiceSpinElement this[EQuoteChoiceSpinCategory category] => m_spinElements.First(reel => reel.Category == category);

    public void Initialize()
    {
        foreach (var reel in m_spinElements)
        {
            reel.Initialize();
            reel.m_rerollWidget.Hide();
            // The tier number is the frame number, from 0 in a new storage.
            reel.m_tierCompleteAnimation.SetFrame(Storage.Data.CurrentTier);
        }
    }

    /// <summary>The reels are at rest on a saying.</summary>
    public void ShowButtons() => Array.ForEach(m_spinElements, reel => reel.m_rerollWidget.Show(reel.IsLastElement));

    public void SetTutorialActive(bool isActive)
    {
        // The first button found in the order of the reels gets the hand. If there is none, the
        // hand is withdrawn even when the tutorial is active.
        var button = m_spinElements.Select(reel => reel.m_rerollWidget.Node.FindBelow<UIButtonWidget>()).FirstOrDefault(found => found is not null);
        if (isActive && button is not null) m_tutorialHand.PointAt(button.Node, shift: new(40, -24, 0));
        else m_tutorialHand.Withdraw();
    }

    public Task StartSpin(CancellationToken token) => All(reel => reel.Spin(isRespin: false, token));

    /// <summary>The others move on by one where a new theme lacks what they show.</summary>
    public async Task Respin(EQuoteChoiceSpinCategory category, CancellationToken token)
    {
        // Disabled before anything moves, so that no second reroll is begun from these buttons
        // during the first.
        foreach (var reel in m_spinElements) reel.m_rerollWidget.SetInteractable(false);
        // Awaited alone, because HasChanged must compare the values as they stand once this reel
        // has finished.
        await this[category].Spin(isRespin: true, token);
        // Stops here on a cancel even if the spin itself returned normally, before the other reels
        // move.
        token.ThrowIfCancellationRequested();
        // If a new theme turns Short into Medium but leaves the mood Light, the length reel moves
        // by one and the mood reel stays.
        await All(reel => reel.Category != category && HasChanged(reel.Category) ? reel.RespinOneItem(token) : Task.CompletedTask);
    }

    public void Lock()
    {
        foreach (var reel in m_spinElements)
        {
            // Set before Initialize, so that the reel is initialised as a locked one.
            reel.IsLocked = true;
            reel.Initialize();
        }
    }

    public Task PlayLockAnimation(CancellationToken token) => All(reel => reel.Shown.PlayLockAnimation(token));
    public Task PlayLockSpinAnimation(CancellationToken token) => All(reel => reel.Shown.PlayLockSpinAnimation(token));
    public Task PlayUnlockTierAnimation(int tier, bool isLocked, CancellationToken token) => All(reel => reel.PlayUnlockTierAnimation(tier, isLocked, token));
    public void PlayCompletedAnimation(CancellationToken token) => Array.ForEach(m_spinElements, reel => reel.PlayCompletedAnimation(token));

    /// <summary>
    /// Compares the values before the last draw with the current ones. Any other category counts as
    /// unchanged, so the theme reel turns only when it is itself rerolled.
    /// </summary>
    bool HasChanged(EQuoteChoiceSpinCategory category) => category switch
    {
        EQuoteChoiceSpinCategory.Length => Storage.LastLength != Storage.CurrentLevelData.Length,
        EQuoteChoiceSpinCategory.Mood => Storage.LastMood != Storage.CurrentLevelData.Mood,
        _ => false,
    };

    /// <summary>
    /// The list starts every reel before the wait begins. If one fails, the task still waits for
    /// the rest before it reports that.
    /// </summary>
    Task All(Func<QuoteChoiceSpinElement, Task> play) => Task.WhenAll(m_spinElements.Select(play).ToList());
}
