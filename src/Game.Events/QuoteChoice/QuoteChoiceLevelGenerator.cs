/*
 * Chooses theme, length and mood of the next saying and stores them as the current level. Generate
 * gives the fixed first saying once, if there is one, and otherwise draws all three; the
 * Regenerate methods turn a single reel. A new theme keeps the old mood and length where it still
 * has them open. Which values have had their turn is kept in each theme's stored progress, so a
 * draw changes that progress as well as the current level.
 */
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>What was won doesn't come again, nothing comes twice before everything else has come once, and a reel that turns again shows something else.</summary>
public sealed class QuoteChoiceLevelGenerator(
    QuoteChoiceStorageModel storage, QuoteChoiceEventBundleProvider bundles, QuoteChoiceDataProvider provider,
    QuoteChoiceRemoveSavesProcessor saves) : IQuoteChoiceLevelGenerator
{
    QuoteChoiceCurrentLevelData Current => storage.CurrentLevelData;

    public void Generate()
    {
        var first = !storage.Data.IsFirstQuoteGenerated && provider.IsFirstQuoteAvailable ? provider.GetFirstQuoteData() : null;
        // Set even if there is no fixed saying to give, so that one is offered on the first call
        // or, until the flag is reset, not at all.
        storage.Data.IsFirstQuoteGenerated = true;
        if (first is null) Draw(EQuoteChoiceMood.None, EQuoteChoiceLength.None);
        else storage.SetCurrentLevelData(new() { BundleId = first.BundleId, Mood = first.Mood, Length = first.Length });
    }

    public void RegenerateTheme()
    {
        if (Current.IsEmpty) Generate();
        else Draw(Current.Mood, Current.Length);
    }

    /// <summary>
    /// None asks for no particular mood. DrawMood still sees the old mood as the one on the reel,
    /// because Current changes only after the draw.
    /// </summary>
    public void RegenerateMood() => Redraw(theme => Current.Mood = DrawMood(theme, EQuoteChoiceMood.None).Value);

    public void RegenerateLength() => Redraw(theme => Current.Length = DrawLength(theme, EQuoteChoiceLength.None).Value);

    public bool DebugGenerateLevel(string bundleId, EQuoteChoiceLength length, EQuoteChoiceMood mood)
    {
        if (string.IsNullOrEmpty(bundleId) || length == EQuoteChoiceLength.None || mood == EQuoteChoiceMood.None) return false;

        saves.ProcessRemoveSaves();
        storage.SetCurrentLevelData(new() { BundleId = bundleId, Mood = mood, Length = length });
        return true;
    }

    void Draw(EQuoteChoiceMood preferredMood, EQuoteChoiceLength preferredLength)
    {
        saves.ProcessRemoveSaves();
        var (theme, isLastTheme) = DrawTheme();
        var (mood, length) = (DrawMood(theme, preferredMood), DrawLength(theme, preferredLength));
        storage.SetCurrentLevelData(new()
        {
            BundleId = theme.BundleId, IsLastBundle = isLastTheme,
            Mood = mood.Value, IsLastMood = mood.IsLast,
            Length = length.Value, IsLastLength = length.IsLast,
        });
    }

    void Redraw(Action<QuoteChoiceEventBundle> draw)
    {
        // Without a known theme there are no moods or lengths to draw from, so the whole saying is
        // chosen anew.
        if (bundles.GetBundle(Current.BundleId) is not { } theme)
        {
            Generate();
            return;
        }

        saves.ProcessRemoveSaves();
        draw(theme);
        storage.Save();
    }

    (QuoteChoiceEventBundle Theme, bool IsLast) DrawTheme()
    {
        var all = bundles.GetAllBundles();
        var open = all.Where(theme => ProgressOf(theme) is { IsCompletedInTier: false, IsFullCompleted: false }).ToList();
        // Once each open theme has had its turn, the marks are cleared and a new round begins.
        // With A, B and C all marked and C shown, the next draw is between A and B.
        if (open.TrueForAll(theme => ProgressOf(theme).ExcludeInGeneration))
            foreach (var theme in open) ProgressOf(theme).ExcludeInGeneration = false;

        // If no theme is open, all of them are candidates, marked or not.
        var candidates = (open is [] ? all : open.Where(theme => !ProgressOf(theme).ExcludeInGeneration)).ToList();
        var others = candidates.FindAll(theme => theme.BundleId != Current.BundleId);
        var drawn = (others is [] ? candidates : others).Random();
        ProgressOf(drawn).ExcludeInGeneration = true;
        return (drawn, open.Count == 1);
    }

    (EQuoteChoiceMood Value, bool IsLast) DrawMood(QuoteChoiceEventBundle theme, EQuoteChoiceMood preferred) => DrawValue(
        theme.GetAllMoods(), ProgressOf(theme).CompletedMoods, ProgressOf(theme).ExcludedInGenerationMoods, preferred, Current.Mood,
        mood => provider.GetWeight(theme.BundleId, mood));

    (EQuoteChoiceLength Value, bool IsLast) DrawLength(QuoteChoiceEventBundle theme, EQuoteChoiceLength preferred) => DrawValue(
        theme.GetAllLengths(), ProgressOf(theme).CompletedLengths, ProgressOf(theme).ExcludedInGenerationLengths, preferred, Current.Length,
        length => provider.GetWeight(theme.BundleId, length));

    /// <param name="excluded">Those that were drawn in this round; the result joins them.</param>
    /// <param name="shown">On the reel.</param>
    static (T Value, bool IsLast) DrawValue<T>(List<T> all, List<T> completed, List<T> excluded, T preferred, T shown, Func<T, int> weightOf)
    {
        var (available, isLast) = (all.Except(completed).ToList(), Math.Abs(all.Count - completed.Count) < 2);
        // A preferred value that is still open is kept and doesn't join excluded, so keeping it
        // doesn't use up its turn.
        if (available.Contains(preferred)) return (preferred, isLast);
        if (available is [var only]) return (only, true);

        // Where the tiers ask more of a theme than it has, a saying may come again.
        if (available is []) available = all;
        // A single value gets this far only if all itself has just one, since a single open value
        // has returned above; it is then shown again.
        var others = available is [_] ? available : available.Except([shown]).ToList();
        // With A, B and C open, A shown, and A and B excluded, only C can be drawn. The next time
        // C is shown and A and B are both excluded, so the list is cleared and the draw is between
        // those two.
        if (!others.Except(excluded).Any()) excluded.Clear();

        var drawn = others.Except(excluded).Select(value => new Weighted<T>(value, weightOf(value))).RandomElementByWeight().Value;
        excluded.Add(drawn);
        return (drawn, isLast);
    }

    QuoteChoiceStorageLevelData ProgressOf(QuoteChoiceEventBundle theme) => storage.GetLevelData(theme.BundleId);

    /// <summary>
    /// Carries the weight beside the value, so that RandomElementByWeight can read it through
    /// IWeighted.
    /// </summary>
    sealed record Weighted<T>(T Value, int Weight) : IWeighted
    {
        public int GetWeight() => Weight;
    }
}
