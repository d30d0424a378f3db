/*
 * Holds the loaded themes in memory and answers questions about them.
 * QuoteChoiceRemoteEventLevelsLoader replaces the whole list whenever its bundle changes, and
 * lookups read whatever list is set at that moment.
 */
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The themes of the running event; none until they are loaded.</summary>
public sealed class QuoteChoiceEventBundleProvider
{
    List<QuoteChoiceEventBundle> m_currentEventBundles = [];

    public void SetCurrentBundles(List<QuoteChoiceEventBundle> bundles) => m_currentEventBundles = bundles;
    public IReadOnlyList<QuoteChoiceEventBundle> GetAllBundles() => m_currentEventBundles;
    public int GetAllLevelsCount() => m_currentEventBundles.Sum(bundle => bundle.Levels.Count);
    /// <summary>
    /// Null for an unknown id, as when a stored draw names a theme that the current list no longer
    /// has.
    /// </summary>
    public QuoteChoiceEventBundle? GetBundle(string bundleId) => m_currentEventBundles.Find(bundle => bundle.BundleId == bundleId);
    public bool HasBundle(string bundleId) => GetBundle(bundleId) is not null;

    /// <summary>Without themes, all that there are.</summary>
    public List<EQuoteChoiceMood> GetAvailableMoods() => m_currentEventBundles is []
        ? [.. Enum.GetValues<EQuoteChoiceMood>().Where(mood => mood != EQuoteChoiceMood.None)]
        : [.. m_currentEventBundles.SelectMany(bundle => bundle.GetAllMoods()).Distinct()];

    /// <summary>
    /// With themes, just the lengths that occur in at least one of them; a single theme may have
    /// fewer. None is a marker and not a choice, so the fallback leaves it out.
    /// </summary>
    public List<EQuoteChoiceLength> GetAvailableLength() => m_currentEventBundles is []
        ? [.. Enum.GetValues<EQuoteChoiceLength>().Where(length => length != EQuoteChoiceLength.None)]
        : [.. m_currentEventBundles.SelectMany(bundle => bundle.GetAllLengths()).Distinct()];
}
