/*
 * Supplies the shared value reel with moods, taking the drawn one and the won ones from the
 * current level and its theme.
 */
namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceMoodSpinElement() : QuoteChoiceValueSpinElement<EQuoteChoiceMood>(EQuoteChoiceSpinCategory.Mood)
{
    public override bool IsLastElement => Drawn.IsLastMood;

    protected override List<EQuoteChoiceMood> Values => Bundles.GetAvailableMoods();
    protected override EQuoteChoiceMood Current => Drawn.Mood;
    protected override EQuoteChoiceMood? Previous => Storage.LastMood == EQuoteChoiceMood.None ? null : Storage.LastMood;
    /// <summary>
    /// Asking for a theme without an entry adds an empty one to the progress dictionary, so this
    /// read can change the data.
    /// </summary>
    protected override List<EQuoteChoiceMood> Completed => Storage.GetLevelData(Drawn.BundleId).CompletedMoods;

    protected override QuoteChoiceVisualData LookOf(EQuoteChoiceMood value) => QuoteChoiceVisualData.Of(value);
}
