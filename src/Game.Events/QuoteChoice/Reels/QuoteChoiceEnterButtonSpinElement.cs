using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>On the button in the menu. It rests on the theme that is played, on a question mark, or on the ink that is on its way.</summary>
public sealed class QuoteChoiceEnterButtonSpinElement : QuoteChoiceRepeatingSpinElement
{
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    /// <summary>Until the first look at a run, there is no ink and none on its way.</summary>
    protected override bool IsResting => Storage.Data is { CurrentInkCount: < 1 } data && data.InkRefillStartTimestamp != QuoteChoiceStorage.Never && !Storage.IsLevelWaiting;

    protected override IReadOnlyList<QuoteChoiceSpinData> GenerateItemsList()
    {
        var themes = Bundles.GetAllBundles();
        if (!Storage.IsLevelWaiting || Bundles.GetBundle(Storage.CurrentLevelData.BundleId) is not { } played)
            return [IsResting ? new() { IsTimer = true } : QuoteChoiceSpinData.Question, .. Cycle(themes), QuoteChoiceSpinData.Question];

        return [QuoteChoiceSpinData.Of(played), .. Cycle([.. themes.Where(theme => theme != played)]), QuoteChoiceSpinData.Of(played)];
    }
}
