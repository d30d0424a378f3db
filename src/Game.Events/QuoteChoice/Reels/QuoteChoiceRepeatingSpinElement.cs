/*
 * Keeps a reel spinning by itself. RepeatSpin initialises the reel and starts the loop with a
 * fresh token, which StopRepeatSpin cancels, also when the element is disabled. Subclasses give
 * the strip, filled by Cycle, and can hold back the first spin through IsResting.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Events.QuoteChoice;

// Reels that choose nothing, and only show what the event is about.

/// <summary>Runs through the themes again and again, for as long as it is seen.</summary>
public abstract class QuoteChoiceRepeatingSpinElement : BaseSpinElement<QuoteChoiceSpinData>
{
    /// <summary>
    /// With three themes, eight places show them as 0 1 2 0 1 2 0 1; with no themes Cycle gives no
    /// places at all.
    /// </summary>
    internal int m_itemsCount = 8;
    internal float m_repeatSpinDelay;

    CancellationTokenSource? m_repeating;

    [Inject] protected QuoteChoiceEventBundleProvider Bundles { get; private set; } = null!;

    protected virtual bool IsResting => false;

    public void RepeatSpin(bool withStartDelay)
    {
        // The field holds just the newest source, so an older loop must be cancelled before it is
        // replaced, or two would turn the same reel.
        StopRepeatSpin();
        Initialize();
        Repeat(withStartDelay, (m_repeating = new()).Token).Forget();
    }

    public void StopRepeatSpin() => m_repeating?.Cancel();

    /// <summary>So many places, filled with these themes in turn.</summary>
    protected IEnumerable<QuoteChoiceSpinData> Cycle(IReadOnlyList<QuoteChoiceEventBundle> themes) =>
        Enumerable.Range(0, themes is [] ? 0 : m_itemsCount).Select(index => QuoteChoiceSpinData.Of(themes[index % themes.Count]));

    protected override void OnDisabled() => StopRepeatSpin();

    async Task Repeat(bool withStartDelay, CancellationToken token)
    {
        // Asked once, before the first spin, and instead of the start delay. A rest that begins
        // later does not pause the loop.
        if (IsResting) await Wait.Until(() => !IsResting, token);
        else if (withStartDelay) await Wait.Seconds(m_repeatSpinDelay, token);

        while (true)
        {
            await StartSpin(token);
            await Wait.Seconds(m_repeatSpinDelay, token);
        }
    }
}

public sealed class QuoteChoiceNotificationSpinElement : QuoteChoiceRepeatingSpinElement
{
    /// <summary>
    /// With eight places and at least one theme the strip is 1 + 8 + 2 = 11 long.
    /// </summary>
    protected override IReadOnlyList<QuoteChoiceSpinData> GenerateItemsList() =>
        [QuoteChoiceSpinData.Question, .. Cycle(Bundles.GetAllBundles()), QuoteChoiceSpinData.Question, QuoteChoiceSpinData.Question];
}
