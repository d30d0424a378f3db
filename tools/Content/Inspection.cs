/*
 * Saves each page of a pack's atlases as a PNG and prints a table of its sounds. Run points
 * Folders.Content at the pack before it opens the catalog, and then loads the assets by address.
 * Save reads a page back through Gpu.Current, so a graphics device must be there by then.
 */
using SkiaSharp;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Sound;

namespace Zarnock.Tools.Content;

/// <summary>Shows to eyes and in numbers what was baked.</summary>
static class Inspection
{
    public static int Run(string pack, string folder)
    {
        Folders.Content = pack;
        AssetCatalog.OpenPack();
        Directory.CreateDirectory(folder);
        // Sprites can share a page, and Distinct keeps it from being saved once for each of them.
        foreach (var entry in AssetCatalog.Entries.Where(entry => entry.Kind == "atlas"))
            foreach (var page in Resources.Load<SpriteAtlas>(entry.Address)!.Sprites.Select(sprite => sprite.Texture).Distinct())
                Save(page, Path.Combine(folder, $"{page.Name}.png"));

        Console.WriteLine($"{"sound",-16}{"seconds",8}{"peak",8}{"loudest",9}{"ends at",9}");
        foreach (var entry in AssetCatalog.Entries.Where(entry => entry.Kind == "sound"))
        {
            var clip = Resources.Load<AudioClip>(entry.Address)!;
            var samples = Array.ConvertAll(clip.Samples.ToArray(), sample => sample / AudioClip.FullScale);
            var peak = samples.Max(MathF.Abs);
            // The loudest twentieth of a second, as a root mean square. At 44100 Hz with two
            // channels a part has 2205 * 2 = 4410 samples. The last part may be shorter, and is
            // divided by its own length.
            var loudest = samples.Chunk(clip.Rate / 20 * clip.Channels).Max(part => MathF.Sqrt(part.Sum(s => s * s) / part.Length));
            // The last sample is shown because a sound that stops far from 0 can click.
            Console.WriteLine($"{clip.Name,-16}{clip.Length,8:0.00}{peak,8:0.000}{loudest,9:0.000}{samples[^1],9:0.000}");
        }
        return 0;
    }

    /// <summary>On a middle grey, since most pictures are white or dark.</summary>
    static void Save(Texture page, string path)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Gpu.Current.Read(page, new TextureRegion(0, 0, page.Width, page.Height), bitmap.GetPixelSpan());
        using var surface = SKSurface.Create(new SKImageInfo(page.Width, page.Height));
        surface.Canvas.Clear(new SKColor(0x6A, 0x73, 0x88));
        // Flips the page about its middle: in a page 100 high, the edge at 0 goes to 100.
        surface.Canvas.Scale(1, -1, 0, page.Height / 2f);
        surface.Canvas.DrawBitmap(bitmap, 0, 0, SKSamplingOptions.Default);
        using var file = File.Create(path);
        surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
    }
}
