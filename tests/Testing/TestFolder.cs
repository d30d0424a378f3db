using Zarnock.Engine.Assets;

namespace Zarnock.Testing;

/// <summary>An empty folder that stands for the player's and the program's files while a test runs.</summary>
public sealed class TestFolder : IDisposable
{
    readonly string m_previousRoot = Folders.Root, m_previousContent = Folders.Content;

    /// <param name="asRoot">False leaves the game's own folders as they are.</param>
    public TestFolder(bool asRoot = true)
    {
        if (!asRoot) return;
        Folders.Root = Path;
        Folders.Content = this["content"];
    }

    public string Path { get; } = Directory.CreateTempSubdirectory("zarnock-test-").FullName;

    public string this[string name] => System.IO.Path.Combine(Path, name);

    public void Dispose()
    {
        if (Folders.Root == Path) (Folders.Root, Folders.Content) = (m_previousRoot, m_previousContent);
        Directory.Delete(Path, recursive: true);
    }
}
