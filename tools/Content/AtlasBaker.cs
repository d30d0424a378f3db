using System.Globalization;
using System.IO.Compression;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>
/// Pictures as SVG, drawn in units of the canvas. Icons share an atlas; every other picture is loaded by itself, so that showing one costs
/// the memory of one. On the root element, data-border="left bottom right top" names edges that are not stretched, and data-scale="2" asks for more
/// texels than canvas units.
/// </summary>
sealed class AtlasBaker() : Baker("art", "*.svg")
{
    sealed record Picture(string Name, SKBitmap Bitmap, float[] Border, float Scale);

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.GroupBy(AtlasOf).Select(group =>
        new Job($"atlas/{group.Key}", [.. group], () => Bake(group.Key, group.Select(Draw))));

    static string AtlasOf(string file) => Path.GetFileName(Path.GetDirectoryName(file)) == "icons" ? "icons" : Path.GetFileNameWithoutExtension(file);

    static IEnumerable<Baked> Bake(string name, IEnumerable<Picture> drawn)
    {
        var pictures = drawn.OrderByDescending(picture => picture.Bitmap.Height).ThenBy(picture => picture.Name, StringComparer.Ordinal).ToArray();
        var packer = new AtlasPacker([.. pictures.Select(picture => picture.Bitmap)]);
        var items = pictures.Select(picture =>
        {
            var (page, x, y) = packer.Add(picture.Bitmap);
            return new SpriteAtlasFile.Item(picture.Name, page, [x, y, picture.Bitmap.Width, picture.Bitmap.Height], picture.Border, picture.Scale);
        }).ToArray();
        var file = $"atlas/{name}.atlas";
        yield return new(new() { Address = name, Kind = "atlas", File = file }, SpriteAtlasFile.Write(packer.Finish(), items));
        foreach (var item in items) yield return new(new() { Address = item.Name, Kind = "sprite", File = file, Atlas = name }, null);
    }

    /// <summary>An atlas that is fetched from the content server.</summary>
    public static byte[] Pack(IEnumerable<(string Name, SKBitmap Bitmap)> pictures) =>
        Bake("", pictures.Select(picture => new Picture(picture.Name, picture.Bitmap, new float[4], 1))).First().Content!;

    public static SKBitmap DrawBitmap(string file) => Draw(file).Bitmap;

    /// <summary>A picture that is fetched from the content server, and so lies in no atlas.</summary>
    public static byte[] DrawPng(string file)
    {
        using var bitmap = Draw(file).Bitmap;
        var (picture, colors) = (new Engine.Drawing.Picture(bitmap.Width, bitmap.Height), bitmap.Pixels);
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                var color = colors[(picture.Height - 1 - y) * picture.Width + x];
                picture[x, y] = new(color.Red, color.Green, color.Blue, color.Alpha);
            }
        return picture.Write(CompressionLevel.SmallestSize);
    }

    static Picture Draw(string file)
    {
        XElement root;
        try
        {
            root = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentMistake(file, e.LineNumber, e.Message);
        }
        var scale = Numbers(file, root, "data-scale", 1)?[0] ?? 1;
        using var svg = new SKSvg();
        var picture = svg.Load(file);
        if (picture is null || picture.CullRect.Width < 1 || picture.CullRect.Height < 1)
            throw new ContentMistake(file, 1, "Nothing is drawn. The root element needs a width and a height.");

        var (area, border) = (picture.CullRect, Numbers(file, root, "data-border", 4));
        var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        Paint(margin: 0);
        if (border is null && IsCutOff(bitmap)) Paint(margin: 2);
        return new(Path.GetFileNameWithoutExtension(file), bitmap, border ?? new float[4], scale);

        void Paint(int margin)
        {
            canvas.Clear();
            canvas.ResetMatrix();
            canvas.Translate(margin, margin);
            canvas.Scale(scale * (1 - 2f * margin / bitmap.Width), scale * (1 - 2f * margin / bitmap.Height));
            canvas.Translate(-area.Left, -area.Top);
            canvas.DrawPicture(picture);
        }
    }

    /// <summary>
    /// A thing with a shape of its own that reaches the edge of its picture. Tilted, it would end there in steps: two empty texels around it
    /// make that edge as smooth as its others, also where the picture is shown at half its size. What fills the corners is meant to go on to the edge.
    /// </summary>
    static bool IsCutOff(SKBitmap bitmap)
    {
        var (right, bottom) = (bitmap.Width - 1, bitmap.Height - 1);
        return right > 8 && bottom > 8 && !IsSeen(0, 0) && !IsSeen(right, 0) && !IsSeen(0, bottom) && !IsSeen(right, bottom)
            && (Enumerable.Range(0, right).Any(x => IsSeen(x, 0) || IsSeen(x, bottom)) || Enumerable.Range(0, bottom).Any(y => IsSeen(0, y) || IsSeen(right, y)));

        bool IsSeen(int x, int y) => bitmap.GetPixel(x, y).Alpha > 0;
    }

    static float[]? Numbers(string file, XElement root, string attribute, int count)
    {
        if (root.Attribute(attribute) is not { } found) return null;
        var numbers = found.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
            .Select(text => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : float.NaN).ToArray();
        return numbers.Length == count && numbers.All(float.IsFinite)
            ? numbers
            : throw new ContentMistake(file, ((IXmlLineInfo)found).LineNumber, $"{attribute} takes {count} numbers.");
    }
}
