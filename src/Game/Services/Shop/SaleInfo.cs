/*
 * Works back from a discounted price to the one before the sale. Read splits the store's text into
 * number and currency, Parse undoes the discount, and ParsedPrice.Write puts the result back into
 * the same form. Text that can't be read gives an empty SaleInfo, not an exception.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zarnock.Game.Services;

/// <summary>The crossed-out price beside an offer, written as the store writes its own.</summary>
/// <param name="PriceBeforeSale">Null when there is no discount, or the store's price can't be read.</param>
public readonly partial record struct SaleInfo(string? PriceBeforeSale)
{
    /// <summary>
    /// "4,99 €" has no prefix, the number "4,99" and the suffix " €", whose space is kept for
    /// writing.
    /// </summary>
    [GeneratedRegex(@"^(?<prefix>[^\d\.,]*?)?(?<number>[\d\.,]+)(?<suffix>.*)?$")]
    private static partial Regex Price { get; }

    /// <summary>Rounded to a whole amount.</summary>
    public static SaleInfo ParsePriceRoundUp(string originalPrice, float pricePercents) => Parse(originalPrice, pricePercents, round: true);

    public static SaleInfo ParsePrice(string originalPrice, float pricePercents) => Parse(originalPrice, pricePercents, round: false);

    public override string ToString() => PriceBeforeSale ?? "";

    static SaleInfo Parse(string originalPrice, float pricePercents, bool round)
    {
        if (pricePercents <= 0 || Read(originalPrice) is not { } price) return default;
        var factor = pricePercents * -0.01f + 1;
        // "$4.99" at 50 percent is divided by 0.5 and gives "$9.98". At 100 percent or more the
        // factor isn't positive, so the amount stays as it is.
        var amount = price.Value / (factor > 0 ? factor : 1);
        // Rounding changes the amount but not the number of decimals: 9.98 is written as "10.00".
        return new(price.Write(round ? MathF.Round(amount, MidpointRounding.AwayFromZero) : amount));
    }

    static ParsedPrice? Read(string text)
    {
        var groups = Price.Match(text).Groups;
        var (prefix, number) = (groups["prefix"].Value, groups["number"].Value);
        // Without a match the groups are empty, so parsing fails here and the result is null.
        if (!float.TryParse(number.Replace(',', '.'), NumberStyles.Any, CultureInfo.InvariantCulture, out var value)) return null;
        var isPrefix = !string.IsNullOrWhiteSpace(prefix);
        return new(number, isPrefix ? prefix : groups["suffix"].Value, isPrefix, value);
    }

    readonly record struct ParsedPrice(string NumberText, string Symbol, bool IsPrefix, float Value)
    {
        /// <summary>Another amount with the same currency, separator and number of decimals.</summary>
        public string Write(float amount)
        {
            var separator = NumberText.Contains(',') ? ',' : '.';
            // In "4,99" the comma is at 1, so 4 - 1 - 1 = 2 decimals. Without a separator there
            // are none.
            var decimals = NumberText.IndexOf(separator) is >= 0 and var at ? NumberText.Length - at - 1 : 0;
            var number = amount.ToString($"F{decimals}", CultureInfo.InvariantCulture).Replace('.', separator);
            return IsPrefix ? Symbol + number : number + Symbol;
        }
    }
}
