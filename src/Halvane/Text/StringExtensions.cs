/*
 * Compares texts ordinally, ignoring case, whatever the culture.
 */
namespace Halvane;

public static class StringExtensions
{
    public static bool EqualsIgnoreCase(this ReadOnlySpan<char> text, ReadOnlySpan<char> other) =>
        text.Equals(other, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Two nulls are equal; null and an empty string are not.
    /// </summary>
    public static bool EqualsIgnoreCase(this string? text, string? other) => string.Equals(text, other, StringComparison.OrdinalIgnoreCase);
}
