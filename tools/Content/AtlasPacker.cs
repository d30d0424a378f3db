using SkiaSharp;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>Lays pictures in rows on pages; the highest must come first. Each has a margin of its own edge, so that none bleeds into the next.</summary>
sealed class AtlasPacker(IReadOnlyCollection<SKBitmap> pictures)
{
    const int PageSize = 2048, Margin = SpriteAtlasFile.Grid;

    /// <summary>About as wide as high, as long as a page can hold everything.</summary>
    readonly int m_width = Math.Max(pictures.Max(Width), Math.Min(PageSize, Align((int)Math.Sqrt(pictures.Sum(p => (double)Width(p) * Width(p))))));
    readonly List<(int Height, byte[] Texels)> m_pages = [];
    int m_x, m_y, m_rowHeight;

    /// <summary>The lower left corner in texels, counted from below.</summary>
    public (int Page, int X, int Y) Add(SKBitmap picture)
    {
        int width = Width(picture), height = Align(picture.Height + 2 * Margin);
        if (m_x + width > m_width) (m_x, m_y, m_rowHeight) = (0, m_y + m_rowHeight, 0);
        if (m_pages.Count == 0 || m_y + height > m_pages[^1].Texels.Length / 4 / m_width)
        {
            m_pages.Add((0, new byte[m_width * Math.Max(PageSize, height) * 4]));
            (m_x, m_y, m_rowHeight) = (0, 0, 0);
        }
        var (x, y) = (m_x + Margin, m_y + Margin);
        var texels = m_pages[^1].Texels;
        Copy(picture, texels, x, y);
        m_x += width;
        m_rowHeight = Math.Max(m_rowHeight, height);
        m_pages[^1] = (Math.Max(m_pages[^1].Height, m_y + height), texels);
        return (m_pages.Count - 1, x, y);
    }

    /// <summary>The pages, each as high as what is on it.</summary>
    public IReadOnlyList<(SpriteAtlasFile.Page, byte[])> Finish() =>
        [.. m_pages.Select(page => (new SpriteAtlasFile.Page(m_width, page.Height), page.Texels[..(m_width * page.Height * 4)]))];

    void Copy(SKBitmap picture, byte[] texels, int x, int y)
    {
        var pixels = picture.GetPixelSpan();
        for (var row = -Margin; row < picture.Height + Margin; row++)
            for (var column = -Margin; column < picture.Width + Margin; column++)
            {
                var from = picture.Height - 1 - Math.Clamp(row, 0, picture.Height - 1);
                pixels.Slice(from * picture.RowBytes + Math.Clamp(column, 0, picture.Width - 1) * 4, 4)
                    .CopyTo(texels.AsSpan(((y + row) * m_width + x + column) * 4));
            }
    }

    static int Width(SKBitmap picture) => Align(picture.Width + 2 * Margin);

    static int Align(int size) => (size + SpriteAtlasFile.Grid - 1) / SpriteAtlasFile.Grid * SpriteAtlasFile.Grid;
}
