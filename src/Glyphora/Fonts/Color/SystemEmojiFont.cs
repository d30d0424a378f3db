/*
 * Asks the system for the font that draws the grinning face, and reports its path and face index
 * only if it is a file that FreeType opens with colours and a glyph for that character.
 */
namespace Halvane;

/// <summary>Where the computer's emoji font lies.</summary>
static class SystemEmojiFont
{
    const int Grin = 0x1F600;

    public static string? GetDefaultEmojiFont() => TryGetDefaultEmojiFont(out var path, out _) ? path : null;

    public static bool TryGetDefaultEmojiFont([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out string? path, out int faceIndex)
    {
        (path, faceIndex) = (null, 0);
        if (EmojiFont.ResolveAndroidSource([Grin]) is not { Source: FileFontSource file } font) return false;
        var index = Math.Max(0, font.FaceInfo.faceIndex);
        if (!ValidateEmojiFont(file, index)) return false;
        (path, faceIndex) = (file.FilePath, index);
        return true;
    }

    static bool ValidateEmojiFont(FontSource source, int faceIndex)
    {
        // A null face is fine for using, so a failed FreeType start simply ends in false.
        using var face = FT.Initialize() ? FreeTypeFace.TryCreate(source, faceIndex) : null;
        return face is not null && FT.GetFaceInfo(face.Pointer).HasColor && FT.GetCharIndex(face.Pointer, Grin) != 0;
    }
}
