using Zarnock.Engine;

namespace Halvane;

[Unfinished("only the computer's font can be chosen")]
public static class GlyphoraSettings
{
    /// <summary>Stands in for the fonts of all texts.</summary>
    public static GlyphoraSystemFont? SystemFont { get; set; }

    public static string? Language { get; set; }
}
