/*
 * Supplies the shared value reel with lengths: those on offer, the one drawn, the one before it
 * and those already won in the drawn theme.
 */
namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceLengthSpinElement() : QuoteChoiceValueSpinElement<EQuoteChoiceLength>(EQuoteChoiceSpinCategory.Length)
{
    public override bool IsLastElement => Drawn.IsLastLength;

    protected override List<EQuoteChoiceLength> Values => Bundles.GetAvailableLength();
    protected override EQuoteChoiceLength Current => Drawn.Length;
    /// <summary>
    /// None marks that no earlier length is known, and turns into null so that it is not taken for
    /// a value.
    /// </summary>
    protected override EQuoteChoiceLength? Previous => Storage.LastLength == EQuoteChoiceLength.None ? null : Storage.LastLength;
    protected override List<EQuoteChoiceLength> Completed => Storage.GetLevelData(Drawn.BundleId).CompletedLengths;

    protected override QuoteChoiceVisualData LookOf(EQuoteChoiceLength value) => QuoteChoiceVisualData.Of(value);
}
