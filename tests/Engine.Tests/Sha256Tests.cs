/*
 * Compares the hash with known SHA-256 sums, and the sum of data fed in pieces with that of the
 * same data at once. The lengths are picked around the 64-byte block: padding takes at least 9
 * bytes, so 55 still fit into one block and 56 need a second.
 */
namespace Zarnock.Engine.Tests;

public sealed class Sha256Tests
{
    [Theory]
    [InlineData("", 1, "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855")]
    [InlineData("abc", 1, "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad")]
    // The last length that ends within its block, the first that doesn't, and around a whole one.
    [InlineData("a", 55, "9f4390f8d30c2dd92ec9f095b65e2b9ae9b0a925a5258e241c9f1e910f734318")]
    [InlineData("a", 56, "b35439a4ac6f0948b6d6f9e3c6af0f5f590ce20f1bde7090ef7970686ec6738a")]
    [InlineData("a", 63, "7d3e74a05d7db15bce4ad9ec0658ea98e3f06eeecf16b4c6fff2da457ddc2f34")]
    [InlineData("a", 64, "ffe054fe7ae0cb6dc65c3af9b61d5209f439851db43d0ba5997337df154668eb")]
    [InlineData("Grüße 🐚", 1, "4d5ab28586dd9798ad56d5f3c9935f572e14ba6681e4a9ea2ab27a413bf5a38c")]
    [InlineData("a", 1_000_000, "cdc76e5c9914fb9281a1c7e284d73e67f1809a48a497200e046d39ccc7112cd0")]
    public void A_sum_is_what_every_other_program_makes_of_it(string text, int times, string expected) =>
        Assert.Equal(expected, Sha256.HexOf(string.Concat(Enumerable.Repeat(text, times))));

    [Fact]
    public void Data_may_come_in_pieces_of_any_length()
    {
        byte[] data = [.. Enumerable.Range(0, 500).Select(i => (byte)i)];
        var sum = new Sha256();
        // Pieces of 0, 1, 2 and so on up to 31 bytes cover 496 bytes, and the last one is cut to
        // the 4 that remain. The first is empty and must change nothing. Block ends fall inside
        // pieces: the 11 bytes from 55 on cross the one at 64.
        for (int at = 0, length = 0; at < data.Length; at += length++) sum.Append(data.AsSpan(at, Math.Min(length, data.Length - at)));
        Assert.Equal(Sha256.Of(data), sum.Finish());
    }
}
