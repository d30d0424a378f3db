using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The tiers side by side: those that are done, the one that is played, and those that are still locked.</summary>
public sealed class QuoteChoiceTierWidget : UiComponent
{
    readonly List<QuoteChoiceTierItemWidget> m_items = [];

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    /// <summary>Null for a tier that the rules don't have.</summary>
    public QuoteChoiceTierItemWidget? this[int tier] => m_items.ElementAtOrDefault(tier);

    public void UpdateItems(int currentTier, int completedInTier)
    {
        var tiers = Provider.GetRemoteData().Tiers;
        while (m_items.Count < tiers.Count) m_items.Add(Container.Instantiate(Template.Of<QuoteChoiceTierItemTemplate>(), Node));

        foreach (var (tier, levels) in tiers.Index())
            m_items[tier].Initialize(QuoteChoiceTierVisualData.Of(tier), tier < currentTier ? levels : tier == currentTier ? completedInTier : null, levels);
    }
}
