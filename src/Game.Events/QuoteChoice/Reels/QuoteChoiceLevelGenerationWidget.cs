using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Events.QuoteChoice;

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
