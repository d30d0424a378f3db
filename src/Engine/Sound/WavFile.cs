/*
 * Writes a clip's samples behind a fixed 44-byte header, and reads such files back by walking
 * their chunks. Reading takes channels and rate from the "fmt " chunk and ends at the first "data"
 * chunk after it; other kinds are stepped over.
 */
using System.Buffers.Binary;
using System.Text;

namespace Zarnock.Engine.Sound;

/// <summary>Sounds as WAV files with 16 bits a sample.</summary>
public static class WavFile
{
    const int HeaderSize = 44;

    public static byte[] Write(AudioClip clip)
    {
        var samples = clip.Samples;
        var file = new byte[HeaderSize + samples.Length * 2];
        // The stream writes straight into the array and can't grow, so the header fields below
        // must add up to HeaderSize: 12 + 24 + 8.
        using var writer = new BinaryWriter(new MemoryStream(file));
        writer.Write("RIFF"u8);
        writer.Write(file.Length - 8);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)clip.Channels);
        writer.Write(clip.Rate);
        writer.Write(clip.Rate * clip.Channels * 2);
        writer.Write((short)(clip.Channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        foreach (var sample in samples) writer.Write(sample);
        return file;
    }

    /// <summary>The clip keeps the content and plays from it.</summary>
    /// <exception cref="InvalidDataException">The file holds something else, or ends too early.</exception>
    public static AudioClip Read(string name, ReadOnlyMemory<byte> content)
    {
        var file = content.Span;
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException($"\"{name}\" is no WAV file.");
        var (channels, rate) = (0, 0);
        for (var rest = file[12..]; rest.Length >= 8;)
        {
            var kind = Encoding.ASCII.GetString(rest[..4]);
            var length = BinaryPrimitives.ReadInt32LittleEndian(rest[4..]);
            // A length that is negative or runs past the end stops the walk, which leads to the
            // exception below.
            if (length < 0 || length > rest.Length - 8) break;
            var chunk = rest.Slice(8, length);
            if (kind == "fmt ")
            {
                channels = BinaryPrimitives.ReadInt16LittleEndian(chunk[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                if (BinaryPrimitives.ReadInt16LittleEndian(chunk) != 1 || BinaryPrimitives.ReadInt16LittleEndian(chunk[14..]) != 16)
                    throw new InvalidDataException($"\"{name}\" is not in 16-bit samples.");
            }
            // The slice is counted from the start of the content: with 36 bytes walked, the
            // samples begin at 44.
            if (kind == "data" && channels > 0) return new AudioClip(name, content.Slice(file.Length - rest.Length + 8, length), channels, rate);
            // Chunks begin at even offsets, so a length of 5 moves on by 14. The last one may lack
            // its padding byte.
            rest = rest[Math.Min(8 + length + length % 2, rest.Length)..];
        }
        throw new InvalidDataException($"\"{name}\" ends too early.");
    }
}
