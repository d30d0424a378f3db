namespace Zarnock.Game.Events.Albums;

/// <summary>How the categories of an album with at least so many stand on its pages.</summary>
public sealed class AlbumCategoriesLayoutSettings
{
    public int MinWidgetsCount { get; set; }

    /// <summary>On one page.</summary>
    public int MaxWidgetsCount { get; set; } = 6;

    public int ColumnsCount { get; set; } = 3;
    public float WidgetScale { get; set; } = 1;
    public int HorizontalSpacing { get; set; }
    public int VerticalSpacing { get; set; }
    public int TopPadding { get; set; }
}
