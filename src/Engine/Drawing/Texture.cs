using System.Runtime.InteropServices;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// A picture on the graphics card, or an array of equally large ones. Row 0 is the lowest.
/// It is made on the card when it is first needed; <see cref="Create"/> makes it at once.
/// </summary>
public class Texture : EngineObject, IDisposable
{
    byte[]? m_pixels;

    /// <param name="layers">0 for a plain picture; 1 or more for an array, which shaders read with a third coordinate.</param>
    /// <param name="readable">Keeps a copy in memory, which also brings the texture back after the graphics context was lost.</param>
    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba8, int layers = 0, int mips = 1, bool readable = false,
        string name = "") : base(name)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        ArgumentOutOfRangeException.ThrowIfNegative(layers);
        ArgumentOutOfRangeException.ThrowIfLessThan(mips, 1);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(mips, MaxMips(width, height));
        (Width, Height, Format, IsArray, Layers, Mips) = (width, height, format, layers > 0, Math.Max(1, layers), mips);
        IsReadable = readable;
    }

    /// <summary>A single white texel: what a material without a picture shows.</summary>
    public static Texture White { get; } = Plain(new Color32(255, 255, 255), "White");

    public static Texture Black { get; } = Plain(new Color32(0, 0, 0), "Black");

    public static Texture Transparent { get; } = Plain(new Color32(0, 0, 0, 0), "Transparent");

    internal static Texture WhiteArray { get; } = Plain(new Color32(255, 255, 255), "White array", layers: 1);

    public int Width { get; }
    public int Height { get; }
    public int Layers { get; }
    public int Mips { get; }
    public TextureFormat Format { get; }
    public bool IsArray { get; }
    public bool IsReadable { get; private set; }

    /// <summary>
    /// Writes the texels each time the texture is made on the card: when it is first needed, and after the graphics context was lost.
    /// For pictures that take less memory in another form than a readable copy would.
    /// </summary>
    public Action<Texture>? Fill { get; init; }

    public TextureFilter Filter { get; set => Change(ref field, value); } = TextureFilter.Bilinear;
    public TextureWrap Wrap { get; set => Change(ref field, value); } = TextureWrap.Clamp;
    public float MipBias { get; set => Change(ref field, value); }

    /// <summary>Counts the writes, so that a reader can tell whether the content changed.</summary>
    public int UpdateCount { get; private set; }

    /// <summary>True while the graphics card holds the texture; false before its first use and after a lost context.</summary>
    public bool IsCreated => Gpu.Current.Holds(this);

    /// <summary>The driver's own name for the texture; 0 while it isn't created.</summary>
    public nint NativeHandle => Gpu.Current.HandleOf(this);

    internal object? Backing { get; set; }

    /// <summary>Grows whenever any texture may read differently than before. Few frames change one, so it is not worth knowing which.</summary>
    internal static int Changes { get; set; }

    public static int MaxMips(int width, int height) => 1 + int.Log2(Math.Max(width, height));

    public int MipWidth(int mip) => Math.Max(1, Width >> mip);
    public int MipHeight(int mip) => Math.Max(1, Height >> mip);

    /// <summary>Makes the texture on the graphics card. False when the card refuses it.</summary>
    public bool Create() => Gpu.Current.TryCreate(this);

    /// <summary>Replaces the whole of layer 0, mip 0.</summary>
    public void Write<T>(ReadOnlySpan<T> texels) where T : unmanaged => Write(new TextureRegion(0, 0, Width, Height), texels);

    /// <summary>Writes texels row by row from the lowest up.</summary>
    /// <param name="rowBytes">From the start of one row to the next; 0 when each follows right after the one before.</param>
    public void Write<T>(TextureRegion region, ReadOnlySpan<T> texels, int rowBytes = 0) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(texels);
        Check(region);
        if (region.Width == 0 || region.Height == 0) return;
        var tight = region.Width * Format.BytesPerTexel();
        if (rowBytes == 0) rowBytes = tight;
        if (rowBytes < tight || rowBytes % Format.BytesPerTexel() != 0)
            throw new ArgumentOutOfRangeException(nameof(rowBytes), rowBytes, $"A row of {region} takes {tight} bytes, and any more must be whole texels.");
        var needed = (region.Height - 1) * rowBytes + tight;
        if (bytes.Length < needed || rowBytes == tight && bytes.Length > needed)
            throw new ArgumentException($"{region} of \"{Name}\" ({Format}) takes {needed} bytes, not {bytes.Length}.", nameof(texels));
        if (IsReadable) CopyRows(bytes, region, rowBytes);
        Gpu.Current.Write(this, region, bytes, rowBytes);
        IncrementUpdateCount();
    }

    /// <summary>The texels in memory of one layer and mip level, lowest row first.</summary>
    public ReadOnlySpan<byte> GetPixels(int layer = 0, int mip = 0)
    {
        if (!IsReadable) throw new InvalidOperationException($"Texture \"{Name}\" is not readable.");
        return Pixels.Slice(OffsetOf(layer, mip), MipWidth(mip) * MipHeight(mip) * Format.BytesPerTexel());
    }

    /// <summary>Gives up the copy in memory.</summary>
    public void MarkUnreadable()
    {
        if (!IsReadable) return;
        Create();
        IsReadable = false;
        m_pixels = null;
    }

    /// <summary>Makes the smaller mip levels from the largest, on the graphics card.</summary>
    public void GenerateMips()
    {
        Gpu.Current.GenerateMips(this);
        Changes++;
    }

    public void IncrementUpdateCount()
    {
        UpdateCount++;
        Changes++;
    }

    public void Dispose() => DestroyNow();

    protected override void OnDestroyed()
    {
        Release();
        m_pixels = null;
    }

    /// <summary>Frees the graphics card's memory; the texture is made anew when it is next needed.</summary>
    public void Release()
    {
        (Backing as IDisposable)?.Dispose();
        Backing = null;
        Changes++;
    }

    internal void Check(TextureRegion region)
    {
        if (region.Layer < 0 || region.Layer >= Layers || region.Mip < 0 || region.Mip >= Mips || region.X < 0 || region.Y < 0
            || region.Width < 0 || region.Height < 0 || region.X + region.Width > MipWidth(region.Mip)
            || region.Y + region.Height > MipHeight(region.Mip))
            throw new ArgumentOutOfRangeException(nameof(region), region, $"\"{Name}\" is {Width} x {Height}, {Layers} layers, {Mips} mips.");
    }

    Span<byte> Pixels => m_pixels ??= new byte[OffsetOf(Layers, 0)];

    static void Change<T>(ref T setting, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(setting, value)) Changes++;
        setting = value;
    }

    int OffsetOf(int layer, int mip)
    {
        var (layerSize, before) = (0, 0);
        for (var i = 0; i < Mips; i++)
        {
            if (i == mip) before = layerSize;
            layerSize += MipWidth(i) * MipHeight(i) * Format.BytesPerTexel();
        }
        return checked(layer * layerSize + before);
    }

    void CopyRows(ReadOnlySpan<byte> rows, TextureRegion region, int rowBytes)
    {
        var texel = Format.BytesPerTexel();
        var target = Pixels[OffsetOf(region.Layer, region.Mip)..];
        var (rowSize, stride) = (region.Width * texel, MipWidth(region.Mip) * texel);
        for (var y = 0; y < region.Height; y++)
            rows.Slice(y * rowBytes, rowSize).CopyTo(target[((region.Y + y) * stride + region.X * texel)..]);
    }

    static Texture Plain(Color32 color, string name, int layers = 0)
    {
        var texture = new Texture(1, 1, layers: layers, readable: true, name: name);
        texture.CopyRows(MemoryMarshal.AsBytes<Color32>([color]), new TextureRegion(0, 0, 1, 1), 4);
        return texture;
    }
}
