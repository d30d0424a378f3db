namespace Zarnock.Tools.Content;

/// <summary>
/// Font files: those in the folder, and those of the font packages that a list there names, one file name a line. Lines that begin with "#"
/// are remarks.
/// </summary>
sealed class FontBaker(string[] packageFolders) : Baker("fonts", "*")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files)
    {
        foreach (var file in files)
        {
            if (Path.GetExtension(file) is ".ttf" or ".otf")
            {
                yield return Single("font", file, () => File.ReadAllBytes(file));
                continue;
            }
            foreach (var (line, text) in File.ReadLines(file).Index())
            {
                var name = text.Trim();
                if (name == "" || name.StartsWith('#')) continue;
                var font = packageFolders.Select(folder => Path.Combine(folder, name)).FirstOrDefault(File.Exists)
                    ?? throw new ContentMistake(file, line + 1, $"None of the font packages has a file \"{name}\".");
                yield return Single("font", font, () => File.ReadAllBytes(font));
            }
        }
    }
}
