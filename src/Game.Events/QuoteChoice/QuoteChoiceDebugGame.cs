/*
 * Offers a debug page that sets the ink and puts a chosen saying in place of the drawn one. The
 * arrows step through the known themes, and RegenerateLevel hands theme, length and mood to the
 * generator. The Container alias is needed because System.ComponentModel has a class of that name
 * too.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceDebugGameController(Container container) : BaseModuleDebugController<QuoteChoiceDebugGame>(container);

public sealed class QuoteChoiceDebugGame : BaseModuleDebug
{
    const string Ink = "QUOTE CHOICE. INK", Level = "QUOTE CHOICE. CHOOSE LEVEL";

    [Inject] readonly QuoteChoiceDataProvider m_provider = null!;
    [Inject] readonly QuoteChoiceInkRefillProcessor m_ink = null!;
    [Inject] readonly QuoteChoiceEventBundleProvider m_bundles = null!;
    [Inject] readonly IQuoteChoiceLevelGenerator m_generator = null!;

    int m_themeIndex;

    [Category(Ink)] public int CurrentInkToAdd { get; set; }
    [Category(Level), Sort(0)] public string ThemeName { get; set; } = "";
    [Category(Level), Sort(3)] public EQuoteChoiceLength Length { get; set; }
    [Category(Level), Sort(4)] public EQuoteChoiceMood Mood { get; set; } = EQuoteChoiceMood.Classic;

    /// <summary>
    /// The sum is kept between 0 and the maximum: with 4 of 10, adding 20 gives 10 and adding -7
    /// gives 0. SetInk also brings the refill timer up to date and saves.
    /// </summary>
    [Category(Ink)]
    public void AddInkCount() => m_ink.SetInk(Math.Clamp(m_provider.GetCurrentInkCount() + CurrentInkToAdd, 0, m_provider.GetMaxInkCount()));

    [Category(Level), Sort(1), DisplayName("<")]
    public void PreviousTheme() => Step(-1);

    [Category(Level), Sort(2), DisplayName(">")]
    public void NextTheme() => Step(1);

    /// <summary>The event's panel shows it the next time that it opens.</summary>
    [Category(Level), Sort(5)]
    public void RegenerateLevel() => m_generator.DebugGenerateLevel(ThemeName, Length, Mood);

    void Step(int by)
    {
        if (m_bundles.GetAllBundles() is not { Count: > 0 } themes) return;

        // Adding the count keeps the index from going below zero: with 5 themes, a step back from
        // 0 gives (0 - 1 + 5) % 5 = 4, the last one.
        m_themeIndex = (m_themeIndex + by + themes.Count) % themes.Count;
        ThemeName = themes[m_themeIndex].BundleId;
        OnPropertyChanged(nameof(ThemeName));
    }
}
