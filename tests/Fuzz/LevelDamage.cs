/*
 * Changes levels inside their parsed JSON and writes it out again, so that the damage reaches the
 * code that understands levels. Do picks a sample and has Once make one to three changes, each to
 * a level drawn from it; about one seed in eight goes to Damage.Do instead, which breaks the
 * bytes. The text to change is drawn from the strings whose path contains "encrypted", or from all
 * strings if there are none. The choices come from a Random made from the seed, so a seed repeats
 * its damage.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zarnock.Fuzz;

/// <summary>Damage that a reader of JSON doesn't notice: levels that say something else than they should.</summary>
static class LevelDamage
{
    static readonly string[] s_numbers = ["0", "1", "2", "-1", "-5", "3", "9", "99", "100", "999", "65536", "50000000", "2147483647", "2147483648", "-2147483648",
        "99999999999999999999", "0.5", ""];

    static readonly string[] s_tags = ["lock", "block", "hs", "bomb", "curtain", "cipher_list", "cards", "fog", "blots", "hide", "pic", "ciphers", "use_zeros", "live", "color",
        "unknown", ""];

    static readonly string[] s_parameters = ["n", "n1", "n2", "set", "set1", "v", "t", "p", "dir", "w", "l", "c"];

    static readonly string[] s_values =
    [
        "index", "crystal", "[0-[1-1]]", "[1-[0-1]][0-[1-1]]", "[0-[0-1]]", "[0-e]", "[1-xyz]", "[0-1][1-1][2-1]", "[0-2][1-2]", "[3-0]", "[5-9]", "[0-0][1-0]", "[1-999]",
        "[10-2000000000]",
        "50%", "-50%", "NaN%", "a", "e,t,a", "eeeeeeeeeeeeee", "[3,4]", "[", "=", "FFFFFF",
    ];

    /// <summary>
    /// The mark for a hidden letter is listed three times, so it is drawn three times in eighteen.
    /// </summary>
    static readonly string[] s_letters = ["#", "#", "#", " ", "  ", "e", "E", ".", "ж", "é", "<", ">", "\n", "\0", "\uD83D\uDE00", "\u200D", "'", "-"];

    public static byte[] Do(byte[][] samples, int seed)
    {
        var random = new Random(seed);
        // Now and then the JSON itself.
        if (random.Next(8) == 0) return Damage.Do(samples, seed);
        var levels = JArray.Parse(Encoding.UTF8.GetString(samples[random.Next(samples.Length)]));
        for (var times = random.Next(1, 4); times > 0; times--) Once((JObject)levels[random.Next(levels.Count)], samples, random);
        return Encoding.UTF8.GetBytes(levels.ToString(Formatting.None));
    }

    static void Once(JObject level, byte[][] samples, Random random)
    {
        var texts = level.Descendants().OfType<JValue>().Where(static value => value.Type == JTokenType.String).ToArray();
        var masks = Array.FindAll(texts, static text => text.Path.Contains("encrypted", StringComparison.Ordinal));
        var mask = Any(masks.Length > 0 ? masks : texts);
        var text = (string)mask!;
        switch (random.Next(9))
        {
            case 0:
                // What doesn't fit a long, such as "0.5", "" or the longest row of nines, becomes
                // null, while 2147483648 stays a number, though too large for an int.
                if (Any([.. level.Descendants().OfType<JValue>().Where(static value => value.Type is JTokenType.Integer or JTokenType.Float)]) is { } number)
                    number.Value = long.TryParse(Any(s_numbers), CultureInfo.InvariantCulture, out var other) ? other : null;
                break;
            case 1:
                level["keyboard_language"] = random.Next(-1, 50);
                break;
            case 2 or 3:
                // One of the numbers in its tags.
                if (Any(Regex.Matches(text, @"\d+").ToArray()) is { } digits) mask!.Value = text[..digits.Index] + Any(s_numbers) + text[(digits.Index + digits.Length)..];
                break;
            case 4:
                var (tag, place) = (Any(s_tags), random.Next(text.Length + 1));
                // Two times in three the tag encloses nothing, otherwise up to 11 characters. With
                // "ab cd", place 3 and end 5, a lock with n=2 gives "ab <lock n=2>cd</lock>".
                var end = random.Next(3) == 0 ? Math.Min(place + random.Next(12), text.Length) : place;
                var parameters = string.Concat(Enumerable.Range(0, random.Next(3)).Select(_ => $" {Any(s_parameters)}={(random.Next(2) == 0 ? Any(s_numbers) : Any(s_values))}"));
                mask!.Value = $"{text[..place]}<{tag}{parameters}>{text[place..end]}</{tag}>{text[end..]}";
                break;
            case 5:
                // In text and mask alike, where they have no tags.
                var at = random.Next(1, 60);
                var letter = Any(s_letters)!;
                // The same letter goes to the same place in each text that is long enough. Next(2)
                // is drawn anew for each: 0 inserts the letter, 1 puts it in place of the old one,
                // so text and mask may end up with different lengths.
                foreach (var value in texts)
                    if (value.Path.Contains("quote", StringComparison.Ordinal) && ((string)value!).Length > at)
                        value.Value = ((string)value!)[..at] + letter + ((string)value!)[(at + random.Next(2))..];
                break;
            case 6:
                // The second index may equal the length of the shortened text, which appends.
                if (text.Length > 0) mask!.Value = text.Remove(random.Next(text.Length), 1).Insert(random.Next(text.Length), Any(s_letters)!);
                break;
            case 7:
                mask!.Value = new string([.. text.Select(symbol => random.Next(6) == 0 && char.IsLetter(symbol) ? '#' : symbol)]);
                break;
            default:
                // What belongs to another level.
                var others = (JObject)JArray.Parse(Encoding.UTF8.GetString(samples[random.Next(samples.Length)]))[0];
                if (Any([.. others.Properties()]) is { } property) level[property.Name] = property.Value;
                break;
        }

        // An empty array gives null for a reference type, and callers that test for a value then
        // leave the level as it is.
        T? Any<T>(T[] items) => items.Length == 0 ? default : items[random.Next(items.Length)];
    }
}
