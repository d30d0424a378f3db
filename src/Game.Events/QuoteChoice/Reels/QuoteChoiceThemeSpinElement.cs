/*
 * Lays the strips of the theme reel from the event's bundles. Passing themes are picked at random,
 * and those completed in this tier carry a tick. For the won event the theme on show is sorted
 * first, so that the running strip starts without a jump.
 */
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceThemeSpinElement() : QuoteChoiceSpinElement(EQuoteChoiceSpinCategory.Theme)
{
    public override bool IsLastElement => Drawn.IsLastBundle;

    protected override List<QuoteChoiceSpinData> GetDefaultSpinItems(int count)
    {
        var (all, drawn) = (Bundles.GetAllBundles(), Bundles.GetBundle(Drawn.BundleId)!);
        // With a single theme there are no others, and a random pick needs a list that isn't
        // empty.
        var others = all.Count > 1 ? [.. all.Where(theme => theme != drawn)] : all;
        // Four places are fixed: count 10 gives 1 + 6 + 3.
        var passing = Enumerable.Range(0, count - 4).Select(_ => Any(all));
        return [Of(drawn) with { IsLocker = IsLocked }, .. passing, Any(others), Of(drawn), Any(others)];

        QuoteChoiceSpinData Any(IReadOnlyList<QuoteChoiceEventBundle> themes) => Of(themes.Random());
    }

    /// <summary>The theme that was won last is counted, and drawn no more, but still to be seen.</summary>
    protected override IEnumerable<QuoteChoiceSpinData> GetDoneRespinItems() =>
        Bundles.GetAllBundles().Select(QuoteChoiceSpinData.Of).OrderBy(theme => theme.IconId != Shown.CurrentData?.IconId);

    QuoteChoiceSpinData Of(QuoteChoiceEventBundle theme) =>
        QuoteChoiceSpinData.Of(theme) with { IsDone = Storage.GetLevelData(theme.BundleId).IsCompletedInTier };
}
