/*
 * Makes a damaged input by copying one sample and changing the copy in one to eight rounds, each a
 * flipped bit, an overwritten byte or number, a cut, a repetition, a piece of another sample or a
 * telling word. One Random, made from the seed, decides everything, so adding, removing or
 * reordering its calls changes what a seed stands for. The samples themselves are not written to.
 */
using System.Buffers.Binary;
using System.Text;

namespace Zarnock.Fuzz;

/// <summary>Damage as disks, bad connections, careless hands and bad ones do it. The same seed does the same.</summary>
static class Damage
{
    /// <summary>Lengths and counts that programs believe too easily.</summary>
    static readonly int[] s_numbers = [0, 1, -1, 127, 128, 255, 256, 32768, 65535, int.MaxValue, int.MinValue, int.MinValue + 3, int.MaxValue - 3, 1 << 30];

    /// <summary>Pieces that mean something to one reader or another.</summary>
    static readonly byte[][] s_words =
    [
        .. ((string[])
        [
            "null", "[]", "{}", "[null]", "\"\"", "1e99", "-1", "2147483647", "99999999999999999999", "NaN", "true", "\\u0000", "\0", "\"", "'", ",", ":", "[", "]", "{", "}",
            "<", ">", "</", "<a>", "</a>", "<!--", "&#x110000;", "{0", "{9}", "{0,999999}", "#", "##########", "../", "/", "\\", "**", "~~", "](<", "\n", "\r\n", " ", "é",
            "\uFEFF",
            "$type", "System.Object", "file:///etc/passwd", "javascript:1",
        ]).Select(Encoding.UTF8.GetBytes),
    ];

    public static byte[] Do(byte[][] samples, int seed)
    {
        var random = new Random(seed);
        var data = samples[random.Next(samples.Length)].ToList();
        // Gives 1, 2, 4 or 8 rounds.
        for (var times = 1 << random.Next(4); times > 0; times--) Once(data, samples, random);
        return [.. data];
    }

    static void Once(List<byte> data, byte[][] samples, Random random)
    {
        var at = random.Next(data.Count + 1);
        // Drawing the bound first favours short pieces: a bound of 1 gives 0, the largest, 512, at
        // most 511. The length is then cut to what is left after the place, so the ranges below
        // stay inside the data, even when it is empty.
        var length = Math.Min(random.Next(1 << random.Next(10)), data.Count - at);
        switch (random.Next(9))
        {
            case 0 or 1 when at < data.Count:
                data[at] ^= (byte)(1 << random.Next(8));
                break;
            case 2 when at < data.Count:
                data[at] = (byte)random.Next(256);
                break;
            case 3 when at + sizeof(int) <= data.Count:
                var number = new byte[sizeof(int)];
                BinaryPrimitives.WriteInt32LittleEndian(number, s_numbers[random.Next(s_numbers.Length)]);
                if (random.Next(2) == 0) Array.Reverse(number);
                for (var i = 0; i < number.Length; i++) data[at + i] = number[i];
                break;
            case 4:
                data.RemoveRange(at, length);
                break;
            case 5:
                // The piece itself stays and copies go before it: "ab" with three rounds becomes
                // "abababab".
                for (var times = random.Next(1, 20); times > 0; times--) data.InsertRange(at, data.GetRange(at, length));
                break;
            case 6:
                var other = samples[random.Next(samples.Length)];
                var from = random.Next(other.Length + 1);
                data.InsertRange(at, other.AsSpan(from, Math.Min(length, other.Length - from)));
                break;
            case 7 when random.Next(8) == 0:
                data.RemoveRange(at, data.Count - at);
                break;
            // Takes 8 and each case whose condition failed, such as a flip at the very end or
            // seven in eight of the cuts to the end.
            default:
                var word = s_words[random.Next(s_words.Length)];
                if (random.Next(2) == 0) data.RemoveRange(at, Math.Min(word.Length, data.Count - at));
                for (var times = random.Next(16) == 0 ? random.Next(2000) : 1; times > 0; times--) data.InsertRange(at, word);
                break;
        }
    }
}
