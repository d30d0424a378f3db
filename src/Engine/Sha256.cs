/*
 * Computes SHA-256 in managed code, over bytes or over the UTF-8 form of a text. Data of any
 * length goes through Append, which gathers it in a 64-byte buffer and has AddBlock mix each full
 * buffer into eight running words. Finish pads the rest to a whole block through that same path
 * and writes the words out as 32 bytes. An instance carries its state from call to call, so it
 * serves one message; the static methods make a new one each time.
 */
using System.Buffers.Binary;
using System.Text;
using static System.Numerics.BitOperations;

namespace Zarnock.Engine;

/// <summary>
/// The sums by which files, names and players are told apart. .NET leaves SHA-256 to the OpenSSL of a Linux system, and doesn't start the game where that is newer than itself.
/// </summary>
public sealed class Sha256
{
    const int BlockSize = 64;

    static ReadOnlySpan<uint> RoundConstants =>
    [
        0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
        0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
        0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
        0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
        0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
        0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
        0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
        0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2,
    ];

    readonly uint[] m_sum = [0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a, 0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19];
    readonly byte[] m_block = new byte[BlockSize];
    /// <summary>
    /// Bytes appended so far. Its remainder by 64 is also the write position in the block, so no
    /// separate count is kept.
    /// </summary>
    long m_length;

    public static byte[] Of(ReadOnlySpan<byte> data)
    {
        var sum = new Sha256();
        sum.Append(data);
        return sum.Finish();
    }

    public static byte[] Of(string text) => Of(Encoding.UTF8.GetBytes(text));

    /// <summary>As 64 small hex digits.</summary>
    public static string HexOf(ReadOnlySpan<byte> data) => Convert.ToHexStringLower(Of(data));

    public static string HexOf(string text) => Convert.ToHexStringLower(Of(text));

    public void Append(ReadOnlySpan<byte> data)
    {
        // Pieces may be cut anywhere: with 60 bytes waiting, 10 more fill the block with 4, and
        // the other 6 start the next one.
        while (data.Length > 0)
        {
            var room = m_block.AsSpan((int)(m_length % BlockSize));
            var part = data[..Math.Min(data.Length, room.Length)];
            part.CopyTo(room);
            if (part.Length == room.Length) AddBlock();
            m_length += part.Length;
            data = data[part.Length..];
        }
    }

    /// <summary>The sum of all that was appended. Nothing can be appended any more.</summary>
    public byte[] Finish()
    {
        // A bit, and the length at the end of a block, with as many zeros between them as that takes.
        var end = new byte[1 + (2 * BlockSize - 1 - sizeof(long) - m_length % BlockSize) % BlockSize + sizeof(long)];
        // After 3 bytes the ending takes 1 + 52 + 8 = 61, which makes 64. After 56 the length no
        // longer fits, so it takes 1 + 63 + 8 = 72 and fills a second block.
        end[0] = 0x80;
        // The length counts bits of the message alone, so it must be read before Append adds the
        // padding to it.
        BinaryPrimitives.WriteInt64BigEndian(end.AsSpan(^sizeof(long)..), m_length * 8);
        Append(end);

        var sum = new byte[m_sum.Length * sizeof(uint)];
        for (var i = 0; i < m_sum.Length; i++) BinaryPrimitives.WriteUInt32BigEndian(sum.AsSpan(i * sizeof(uint)), m_sum[i]);
        return sum;
    }

    void AddBlock()
    {
        // Here 64 is the number of rounds, one word for each, not a size in bytes.
        Span<uint> words = stackalloc uint[BlockSize];
        for (var i = 0; i < 16; i++) words[i] = BinaryPrimitives.ReadUInt32BigEndian(m_block.AsSpan(i * sizeof(uint)));
        for (var i = 16; i < words.Length; i++)
        {
            var (near, far) = (words[i - 2], words[i - 15]);
            // Sums must wrap at 32 bits, here and in the rounds.
            words[i] = words[i - 16] + words[i - 7]
                + (RotateRight(far, 7) ^ RotateRight(far, 18) ^ far >> 3) + (RotateRight(near, 17) ^ RotateRight(near, 19) ^ near >> 10);
        }

        var (a, b, c, d, e, f, g, h) = (m_sum[0], m_sum[1], m_sum[2], m_sum[3], m_sum[4], m_sum[5], m_sum[6], m_sum[7]);
        for (var i = 0; i < words.Length; i++)
        {
            // Each bit of e picks the bit of f where it is 1 and of g where it is 0.
            var first = h + (RotateRight(e, 6) ^ RotateRight(e, 11) ^ RotateRight(e, 25)) + (e & f ^ ~e & g) + RoundConstants[i] + words[i];
            // Each bit is the one that at least two of a, b and c share.
            var second = (RotateRight(a, 2) ^ RotateRight(a, 13) ^ RotateRight(a, 22)) + (a & b ^ a & c ^ b & c);
            (h, g, f, e, d, c, b, a) = (g, f, e, d + first, c, b, a, first + second);
        }
        ReadOnlySpan<uint> mixed = [a, b, c, d, e, f, g, h];
        // Adding to the earlier words, not replacing them, chains each block to those before it.
        for (var i = 0; i < mixed.Length; i++) m_sum[i] += mixed[i];
    }
}
