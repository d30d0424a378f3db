/*
 * Compares XxHash64 with known hashes for texts from empty to longer than 32 bytes, with and
 * without a seed, and its generic form with its byte form.
 */
using System.Text;

namespace Halvane.Tests.Text;

public sealed class XxHash64Tests
{
    // Published reference values; each length class takes a way of its own.
    [Theory]
    [InlineData("", 0, 0xEF46DB3751D8E999)]
    [InlineData("a", 0, 0xD24EC4F1A98C6E5B)]
    [InlineData("abc", 0, 0x44BC2CF5AD770999)]
    [InlineData("xxhash", 0, 0x32DD38952C4BC720)]
    [InlineData("xxhash", 20141025, 0xB559B98D844E0635)]
    [InlineData("Nobody inspects the spammish repetition", 0, 0xFBCEA83C8A378BF1)]
    public void Equals_the_published_hash(string text, ulong seed, ulong hash) =>
        Assert.Equal(hash, XxHash64.HashBytes(Encoding.UTF8.GetBytes(text), seed));

    /// <summary>
    /// In little-endian memory 'a' is 61 00 and the second char, U+263A, is 3A 26, which gives the
    /// four bytes on the left.
    /// </summary>
    [Fact]
    public void Hashes_elements_as_their_bytes_in_memory() =>
        Assert.Equal(XxHash64.HashBytes([0x61, 0, 0x3A, 0x26], 9), XxHash64.Hash<char>("a☺", 9));
}
