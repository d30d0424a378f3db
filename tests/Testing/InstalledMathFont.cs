namespace Zarnock.Testing;

/// <summary>The game ships no font for formulas. On Debian this one comes with fonts-dejavu-extra.</summary>
public static class InstalledMathFont
{
    public const string FileName = "DejaVuMathTeXGyre.ttf";

    /// <returns>Null if the computer hasn't got it.</returns>
    public static byte[]? Read() => new[] { Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/usr/share/fonts" }
        .Where(Directory.Exists)
        .SelectMany(folder => Directory.EnumerateFiles(folder, FileName, SearchOption.AllDirectories))
        .Select(File.ReadAllBytes)
        .FirstOrDefault();
}
