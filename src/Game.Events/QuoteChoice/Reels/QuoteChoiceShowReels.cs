using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Events.QuoteChoice;

// Reels that choose nothing, and only show what the event is about.

/// <summary>Runs through the themes again and again, for as long as it is seen.</summary>
public abstract class QuoteChoiceRepeatingSpinElement : BaseSpinElement<QuoteChoiceSpinData>
{
    internal int m_itemsCount = 8;
    internal float m_repeatSpinDelay;

    CancellationTokenSource? m_repeating;

    [Inject] protected QuoteChoiceEventBundleProvider Bundles { get; private set; } = null!;

    protected virtual bool IsResting => false;

    public void RepeatSpin(bool withStartDelay)
    {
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
        if (IsResting) await Wait.Until(() => !IsResting, token);
        else if (withStartDelay) await Wait.Seconds(m_repeatSpinDelay, token);

        while (true)
        {
            await StartSpin(token);
            await Wait.Seconds(m_repeatSpinDelay, token);
        }
    }
}

/// <summary>On the button in the menu. It rests on the theme that is played, on a question mark, or on the ink that is on its way.</summary>
public sealed class QuoteChoiceEnterButtonSpinElement : QuoteChoiceRepeatingSpinElement
{
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    protected override bool IsResting => Storage.Data.CurrentInkCount < 1 && IsBundleCompleted;

    bool IsBundleCompleted => Storage.CurrentLevelData is var drawn && (drawn.IsEmpty || Storage.GetLevelData(drawn.BundleId).IsCompletedInTier);

    protected override IReadOnlyList<QuoteChoiceSpinData> GenerateItemsList()
    {
        var themes = Bundles.GetAllBundles();
        if (IsBundleCompleted || Bundles.GetBundle(Storage.CurrentLevelData.BundleId) is not { } played)
            return [IsResting ? new() { IsTimer = true } : QuoteChoiceSpinData.Question, .. Cycle(themes), QuoteChoiceSpinData.Question];

        return [QuoteChoiceSpinData.Of(played), .. Cycle([.. themes.Where(theme => theme != played)]), QuoteChoiceSpinData.Of(played)];
    }
}

public sealed class QuoteChoiceNotificationSpinElement : QuoteChoiceRepeatingSpinElement
{
    protected override IReadOnlyList<QuoteChoiceSpinData> GenerateItemsList() =>
        [QuoteChoiceSpinData.Question, .. Cycle(Bundles.GetAllBundles()), QuoteChoiceSpinData.Question, QuoteChoiceSpinData.Question];
}

/// <summary>A reel with a strip that is given, which stops on its last place but one.</summary>
public sealed class QuoteChoiceCategoryScrollWidget(params QuoteChoiceVisualData[] items) : BaseSpinElement<QuoteChoiceSpinData>
{
    public Task Spin() => StartSpin(DestroyToken);

    protected override IReadOnlyList<QuoteChoiceSpinData> GenerateItemsList() => [.. items.Select(QuoteChoiceSpinData.Of)];
}

/// <summary>Shows how a length and a mood are drawn. They are always the same two.</summary>
public sealed class QuoteChoiceLevelGenerationWidget : UiComponent
{
    static readonly EQuoteChoiceLength[] s_lengths = [EQuoteChoiceLength.Short, EQuoteChoiceLength.Medium, EQuoteChoiceLength.Long];
    static readonly EQuoteChoiceMood[] s_moods = [EQuoteChoiceMood.Classic, EQuoteChoiceMood.Light, EQuoteChoiceMood.Deep];

    internal readonly QuoteChoiceCategoryScrollWidget m_sizeItem = new([.. Enumerable.Range(0, 9).Select(i => QuoteChoiceVisualData.Of(s_lengths[i % 3]))]);
    internal readonly QuoteChoiceCategoryScrollWidget m_challengeItem = new([.. Enumerable.Range(0, 10).Select(i => QuoteChoiceVisualData.Of(s_moods[i % 3]))]);

    public void Scroll() => Task.WhenAll(m_sizeItem.Spin(), m_challengeItem.Spin()).Forget();
}
