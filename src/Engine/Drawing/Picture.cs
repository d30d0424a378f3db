using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Zarnock.Engine.Drawing;

/// <summary>A picture in memory, the lowest row first, its colours not premultiplied.</summary>
public sealed class Picture
{
    public Picture(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        (Width, Height) = (width, height);
        Pixels = new Color32[checked(width * height)];
    }

    public int Width { get; }
    public int Height { get; }
    public Color32[] Pixels { get; }

    public ref Color32 this[int x, int y] => ref Pixels[y * Width + x];

    /// <summary>What the window shows, while it is being drawn.</summary>
    public static Picture OfScreen()
    {
        var size = Gpu.Current.ScreenSize;
        var picture = new Picture(size.X, size.Y);
        Gpu.Current.ReadScreen(MemoryMarshal.AsBytes(picture.Pixels.AsSpan()));
        // The window is opaque, whatever was drawn into its alpha.
        foreach (ref var pixel in picture.Pixels.AsSpan()) pixel.A = 255;
        return picture;
    }

    /// <exception cref="InvalidDataException">The file is no PNG or is damaged.</exception>
    public static Picture Load(string path) => Png.Read(File.ReadAllBytes(path));

    /// <exception cref="InvalidDataException">The file is neither PNG nor JPEG, or is damaged, or too large.</exception>
    public static Picture Read(byte[] file) => Jpeg.IsJpeg(file) ? Jpeg.Read(file) : Png.Read(file);

    /// <summary>As a PNG file.</summary>
    public byte[] Write(CompressionLevel level = CompressionLevel.Optimal) => Png.Write(this, level);

    public void Save(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        File.WriteAllBytes(path, Write());
    }

    /// <summary>How many pixels of two equally large pictures differ by more than this in some channel.</summary>
    public int CountDifferent(Picture other, int tolerance = 0)
    {
        if ((Width, Height) != (other.Width, other.Height)) throw new ArgumentException("The pictures have different sizes.", nameof(other));
        var count = 0;
        for (var i = 0; i < Pixels.Length; i++)
        {
            var (a, b) = (Pixels[i], other.Pixels[i]);
            if (Math.Abs(a.R - b.R) > tolerance || Math.Abs(a.G - b.G) > tolerance || Math.Abs(a.B - b.B) > tolerance || Math.Abs(a.A - b.A) > tolerance) count++;
        }
        return count;
    }

    /// <summary>A texture with mip levels, premultiplied as everything that is drawn.</summary>
    public Texture ToTexture(string name = "", bool readable = false)
    {
        var texture = new Texture(Width, Height, mips: Texture.MaxMips(Width, Height), readable: readable, name: name) { Filter = TextureFilter.Trilinear };
        WriteTo(texture);
        return texture;
    }

    /// <summary>Fills all mip levels of a texture of the same size.</summary>
    public void WriteTo(Texture texture)
    {
        var texels = new Color32[Pixels.Length];
        for (var i = 0; i < texels.Length; i++)
        {
            var pixel = Pixels[i];
            texels[i] = new Color32(Times(pixel.R, pixel.A), Times(pixel.G, pixel.A), Times(pixel.B, pixel.A), pixel.A);
        }
        texture.Write<Color32>(texels);
        texture.GenerateMips();

        static byte Times(int color, int alpha) => (byte)((color * alpha + 127) / 255);
    }
}
