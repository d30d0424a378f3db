using Zarnock.Tools.Content;

namespace Zarnock.Content.Tests;

public sealed class TutorialTests : IDisposable
{
    readonly DirectoryInfo m_folder = Directory.CreateTempSubdirectory("zarnock-tutorial-");

    public void Dispose() => m_folder.Delete(recursive: true);

    [Theory]
    [InlineData(2, "Even th[e] b[u]s", "only the letter e")]
    [InlineData(2, "Th[e] dog", "also shown")]
    [InlineData(3, "My [b]oat is small", "also shown")]
    [InlineData(4, "The cat", "hides a letter")]
    [InlineData(4, "The c[at]", "Brackets hold one letter")]
    [InlineData(4, "The caf[é]", "Brackets hold one letter")]
    public void A_level_of_the_guided_start_must_fit_what_is_said_to_it(int line, string text, string mistake)
    {
        var file = Path.Combine(m_folder.FullName, "English.txt");
        string[] levels = ["Hello", "Even th[e] bees", "My b[o]at, no more", "The [c]at", "Farewell"];
        levels[line - 1] = text;
        File.WriteAllLines(file, levels.Select(level => $"Baker: {level}"));

        var found = Assert.Throws<ContentMistake>(() => TutorialBaker.ReadLevels(file)).ToString();

        Assert.Contains($"({line})", found);
        Assert.Contains(mistake, found);
    }
}
