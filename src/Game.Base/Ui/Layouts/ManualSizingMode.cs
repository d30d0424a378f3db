namespace Zarnock.Game.Ui.Layouts;

/// <summary>Who decides a length of a layout item.</summary>
public enum ManualSizingMode
{
    /// <summary>It stays as it is.</summary>
    Fixed = 0,
    /// <summary>The item itself, by what it holds.</summary>
    FitContent = 1,
    /// <summary>The group around it, which shares out the free room by the flexible lengths.</summary>
    Grow = 2,
}
