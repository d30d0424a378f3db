namespace Halvane.Tests;

/// <summary>Font files for the tests, as they lie beside the test program.</summary>
static class TestFonts
{
    public static string Regular => PathOf("OpenSans-Regular.ttf");
    public static string Bold => PathOf("OpenSans-Bold.ttf");
    /// <summary>Axes wght (300 to 800) and wdth (75 to 100).</summary>
    public static string Variable => PathOf("OpenSans.ttf");

    /// <summary>A font that has these characters only.</summary>
    public static GlyphoraFont With(params uint[] characters) => GlyphoraFont.CreateFontAsset(
        PaintedFont.WithCharacters(File.ReadAllBytes(Regular), [.. characters.Select(static (character, i) => (character, (ushort)(40 + i)))]))!;

    public static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, "fonts", file);
}
