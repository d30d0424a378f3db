using System.Globalization;
using Zarnock.Game.App;

namespace Zarnock.Game.Screens;

/// <summary>Writes large numbers short: 1999 as "1.9K". What doesn't fit is cut off, never rounded up: nobody is told to have more than he has.</summary>
public static class NumberFormatExtensions
{
    const int Thousand = 1000, Million = 1_000_000;

    /// <summary>Beyond it a decimal has no room for the places.</summary>
    const double Largest = 1e24;

    /// <param name="threshold">Below it a number is written out.</param>
    /// <param name="cutZeros">Leaves out zeros at the end: "2K" instead of "2.0K".</param>
    public static string ToShortString(this int value, int threshold = 999, int decimalPlaces = 1, bool cutZeros = false, bool useSpace = false) =>
        ToShortString((long)value, threshold, decimalPlaces, cutZeros, useSpace);

    public static string ToShortString(this long value, long threshold, int decimalPlaces = 1, bool cutZeros = false, bool useSpace = false) =>
        Shorten(value, threshold, "0", decimalPlaces, cutZeros, useSpace);

    public static string ToShortString(this float value, float threshold = 999, int decimalPlaces = 1, bool cutZeros = false, bool useSpace = false) =>
        ToShortString((double)value, threshold, decimalPlaces, cutZeros, useSpace);

    public static string ToShortString(this double value, double threshold, int decimalPlaces = 1, bool cutZeros = false, bool useSpace = false) =>
        Math.Abs(value) < Largest
            ? ToShortString((decimal)value, (decimal)Math.Clamp(threshold, -Largest, Largest), decimalPlaces, cutZeros, useSpace)
            : value.ToString(CultureInfo.InvariantCulture);

    public static string ToShortString(this decimal value, decimal threshold = 999, int decimalPlaces = 1, bool cutZeros = false, bool useSpace = false) =>
        Shorten(value, threshold, $"0.{new string('#', Math.Max(decimalPlaces, 0))}", decimalPlaces, cutZeros, useSpace);

    /// <summary>Cuts a number after so many places.</summary>
    public static string FormatNumber(decimal value, int decimalPlaces, bool cutZeros, NumberFormatInfo? format = null)
    {
        var scale = 1m;
        for (var i = 0; i < decimalPlaces; i++) scale *= 10;
        return (decimal.Truncate(value * scale) / scale).ToString($"0.{new string(cutZeros ? '#' : '0', Math.Max(decimalPlaces, 0))}", format ?? NumberFormatInfo.InvariantInfo);
    }

    static string Shorten(decimal value, decimal threshold, string plainFormat, int decimalPlaces, bool cutZeros, bool useSpace)
    {
        if (value < threshold || value < Thousand) return value.ToString(plainFormat, Terms.Numbers);
        var (unit, suffix) = value >= Million ? (Million, "suffix_m") : (Thousand, "suffix_k");
        return Terms.WithUnit($"{FormatNumber(value / unit, decimalPlaces, cutZeros, Terms.Numbers)}{(useSpace ? " " : "")}", suffix);
    }
}
