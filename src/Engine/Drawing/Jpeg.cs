using JpegLibrary;
using Zarnock.Engine.Assets;

namespace Zarnock.Engine.Drawing;

/// <summary>Reads photographs, grey or in colour.</summary>
static class Jpeg
{
    /// <summary>Each block of 8 × 8 takes a bit at least. Without this, a short file could say that it is a large one, and keep the reader busy for seconds.</summary>
    const long MostPixelsPerByte = 8 * 64;

    public static bool IsJpeg(ReadOnlySpan<byte> file) => file.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]);

    /// <exception cref="InvalidDataException">The file is damaged, or for print.</exception>
    public static Picture Read(byte[] file)
    {
        try
        {
            var decoder = new JpegDecoder();
            decoder.SetInput(file);
            decoder.Identify();
            Intake.CheckPicture(decoder.Width, decoder.Height);
            if ((long)decoder.Width * decoder.Height > file.Length * MostPixelsPerByte) throw new InvalidDataException("The JPEG file is damaged: it is too short for its size.");
            if (decoder.Precision != 8 || decoder.NumberOfComponents is not (1 or 3)) throw new InvalidDataException("The JPEG file has colours for print.");
            var picture = new Picture(decoder.Width, decoder.Height);
            decoder.SetOutputWriter(new Samples(picture));
            decoder.Decode();
            foreach (ref var pixel in picture.Pixels.AsSpan()) pixel = decoder.NumberOfComponents == 1 ? new(pixel.R, pixel.R, pixel.R, 255) : ToRgb(pixel);
            return picture;
        }
        catch (Exception e) when (e is not (InvalidDataException or OutOfMemoryException))
        {
            throw new InvalidDataException("The JPEG file is damaged.", e);
        }
    }

    /// <summary>From brightness, and how blue and how red the colour is.</summary>
    static Color32 ToRgb(Color32 pixel)
    {
        var (light, blue, red) = ((float)pixel.R, pixel.G - 128, pixel.B - 128);
        return new(ToByte(light + 1.402f * red), ToByte(light - 0.344136f * blue - 0.714136f * red), ToByte(light + 1.772f * blue), 255);
    }

    static byte ToByte(float value) => (byte)Math.Clamp(MathF.Round(value), 0, 255);

    /// <summary>Keeps the samples in the channels of the pixels they belong to, until all are there.</summary>
    sealed class Samples(Picture picture) : JpegBlockOutputWriter
    {
        const int BlockSize = 8;

        public override void WriteBlock(ref short block, int componentIndex, int x, int y)
        {
            var samples = System.Runtime.InteropServices.MemoryMarshal.CreateReadOnlySpan(ref block, BlockSize * BlockSize);
            for (var row = y; row < Math.Min(y + BlockSize, picture.Height); row++)
                for (var column = x; column < Math.Min(x + BlockSize, picture.Width); column++)
                {
                    // Files begin with the highest row.
                    ref var pixel = ref picture[column, picture.Height - 1 - row];
                    var sample = (byte)Math.Clamp((int)samples[(row - y) * BlockSize + column - x], 0, 255);
                    if (componentIndex == 0) pixel.R = sample;
                    else if (componentIndex == 1) pixel.G = sample;
                    else pixel.B = sample;
                }
        }
    }
}
