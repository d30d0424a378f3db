/*
 * Draws a text with Skia into one texture and shows that as a single quad. The property setters go
 * through Change, which marks the graphic dirty; UpdateGeometry then has Paint break the text into
 * lines, settle the size and make a new picture, which PopulateMesh places by the alignments.
 * GetLayoutLength uses the same Break. Break leaves its result in m_lines and m_linesWidth, which
 * layout and painting both overwrite, so they hold only for the latest call.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A text on a canvas.</summary>
[Unfinished("draws each text into a picture of its own, without shaping, styles or fallback fonts")]
public sealed partial class Glyphora : Graphic, ILayoutElement
{
    /// <summary>
    /// Shared by all texts and kept once loaded; disposing an SKFont leaves its face usable.
    /// </summary>
    static readonly Dictionary<GlyphoraFont, SKTypeface> s_faces = [];

    readonly List<string> m_lines = [];
    string m_text = "";
    GlyphoraFont? m_font;
    float m_fontSize = 36, m_minFontSize = 10, m_maxFontSize = 72, m_linesWidth;
    bool m_wordWrap = true, m_autoSize;
    Vector4 m_padding;
    HorizontalAlignment m_horizontalAlignment;
    VerticalAlignment m_verticalAlignment;
    Texture? m_picture;
    /// <summary>
    /// In units of the rectangle, not pixels; belongs to m_picture and means nothing while that is
    /// null.
    /// </summary>
    Vector2 m_pictureSize;

    public string Text { get => m_text; set => Change(ref m_text, value ?? ""); }
    public GlyphoraFont? Font { get => m_font; set => Change(ref m_font, value); }
    public float FontSize { get => m_fontSize; set => Change(ref m_fontSize, value); }
    public bool WordWrap { get => m_wordWrap; set => Change(ref m_wordWrap, value); }
    public bool AutoSize { get => m_autoSize; set => Change(ref m_autoSize, value); }
    public float MinFontSize { get => m_minFontSize; set => Change(ref m_minFontSize, value); }
    public float MaxFontSize { get => m_maxFontSize; set => Change(ref m_maxFontSize, value); }
    /// <summary>Left, lower, right and upper distance from the rectangle.</summary>
    public Vector4 Padding { get => m_padding; set => Change(ref m_padding, value); }
    public HorizontalAlignment HorizontalAlignment { get => m_horizontalAlignment; set => Change(ref m_horizontalAlignment, value); }
    public VerticalAlignment VerticalAlignment { get => m_verticalAlignment; set => Change(ref m_verticalAlignment, value); }

    public override Texture? MainTexture => m_picture;

    public void SetText(string text) => Text = text;

    public void MeasureLayout(int axis) { }

    public LayoutLength GetLayoutLength(int axis)
    {
        using var font = CreateFont(m_fontSize);
        // The width is that of unwrapped text, but the height depends on wrapping at the present
        // width, so the width must be settled first. Empty text still counts as one line.
        Break(font, axis == 0 || !m_wordWrap ? float.PositiveInfinity : Area.Width);
        return axis == 0
            ? new(0, MathF.Ceiling(m_linesWidth) + m_padding.X + m_padding.Z)
            : new(0, m_lines.Count * font.Spacing + m_padding.Y + m_padding.W);
    }

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        if (m_picture is null) return;
        // The share of the free space that goes left of and below the picture: in an area 200
        // wide, Center puts a picture of 104 at 48 from the left.
        var (area, share) = (Area, new Vector2(
            m_horizontalAlignment switch { HorizontalAlignment.Center => 0.5f, HorizontalAlignment.End or HorizontalAlignment.Right => 1, _ => 0 },
            m_verticalAlignment switch { VerticalAlignment.Top => 1, VerticalAlignment.Middle => 0.5f, _ => 0 }));
        mesh.AddQuad(new(area.Position + (area.Size - m_pictureSize) * share, m_pictureSize), new(0, 0, 1, 1), (Color32)Color);
    }

    protected override void UpdateGeometry()
    {
        // Must come first: the quad takes its size from what Paint leaves.
        Paint();
        base.UpdateGeometry();
    }

    protected override void OnRectSizeChanged()
    {
        base.OnRectSizeChanged();
        // Paint replaces the texture for the new size, so the material has to take up another one.
        SetMaterialDirty();
    }

    protected override void OnDestroyed()
    {
        m_picture?.Dispose();
        base.OnDestroyed();
    }

    Rect Area => ((Edges)m_padding).Shrink(Rect.Rect);

    void Paint()
    {
        m_picture?.Dispose();
        m_picture = null;
        if (m_text.Length == 0 || Area is not { Width: > 0, Height: > 0 } area) return;
        using var font = CreateFont(m_autoSize ? m_maxFontSize : m_fontSize);
        Break(font, m_wordWrap ? area.Width : float.PositiveInfinity);
        // Breaks anew at each step, since a smaller size fits more words on a line. From 12.5 with
        // a minimum of 12 the next size is 12, where the loop ends even if the text still doesn't
        // fit.
        while (m_autoSize && font.Size > m_minFontSize && (m_lines.Count * font.Spacing > area.Height || m_linesWidth > area.Width))
        {
            font.Size = Math.Max(m_minFontSize, font.Size - 1);
            Break(font, m_wordWrap ? area.Width : float.PositiveInfinity);
        }

        var scale = Math.Max(1, UiScreen.Scale) * Math.Max(1, Node.LossyScale.X);
        m_pictureSize = new(m_linesWidth + 4, m_lines.Count * font.Spacing);
        var (width, height) = ((int)MathF.Ceiling(m_pictureSize.X * scale), (int)MathF.Ceiling(m_pictureSize.Y * scale));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        // Row 0 of a texture is the lowest.
        surface.Canvas.Scale(scale, -scale);
        // With the negative scale this maps y to height minus y, so the first line lands in the
        // highest rows.
        surface.Canvas.Translate(0, -m_pictureSize.Y);
        for (var i = 0; i < m_lines.Count; i++)
        {
            var spare = m_linesWidth - font.MeasureText(m_lines[i]);
            var x = m_horizontalAlignment switch { HorizontalAlignment.Center => spare / 2, HorizontalAlignment.End or HorizontalAlignment.Right => spare, _ => 0 };
            // Ascent is negative in Skia, so subtracting it moves the baseline down from the top
            // of the line.
            surface.Canvas.DrawText(m_lines[i], x + 2, i * font.Spacing - font.Metrics.Ascent, SKTextAlign.Left, font, paint);
        }
        using var pixels = surface.PeekPixels();
        m_picture = new Texture(width, height, name: "Text");
        m_picture.Write(MemoryMarshal.Cast<byte, Color32>(pixels.GetPixelSpan()));
    }

    SKFont CreateFont(float size)
    {
        var asset = m_font ?? Resources.Load<GlyphoraFont>("OpenSans-Regular");
        var face = SKTypeface.Default;
        // A miss sets face to null until the next line fills it; the default face is cached too
        // when the data yields none.
        if (asset is not null && !s_faces.TryGetValue(asset, out face!))
            s_faces[asset] = face = SKTypeface.FromData(SKData.CreateCopy(asset.CaptureFontSource()?.CopyBytes() ?? [])) ?? SKTypeface.Default;
        return new SKFont(face, size) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
    }

    void Break(SKFont font, float width)
    {
        m_lines.Clear();
        m_linesWidth = 0;
        foreach (var paragraph in m_text.Split('\n'))
        {
            var line = "";
            foreach (var word in paragraph.Split(' '))
            {
                var longer = line.Length == 0 ? word : $"{line} {word}";
                // A word wider than the line stays whole, because an empty line takes any word.
                // With infinite width only line feeds break.
                if (line.Length > 0 && font.MeasureText(longer) > width + 0.5f)
                {
                    Add(line);
                    longer = word;
                }
                line = longer;
            }
            Add(line);
        }

        void Add(string line)
        {
            m_lines.Add(line);
            m_linesWidth = Math.Max(m_linesWidth, font.MeasureText(line));
        }
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetAllDirty();
    }
}
