using Zarnock.Engine.Assets;

namespace Zarnock.Engine.Tests.Assets;

/// <summary>An empty folder that stands for the player's and the program's files while a test runs.</summary>
sealed class TestFolder : IDisposable
{
    readonly string m_previousRoot = Folders.Root, m_previousContent = Folders.Content;

    public TestFolder()
    {
        Folders.Root = Path;
        Folders.Content = this["content"];
    }

    public string Path { get; } = Directory.CreateTempSubdirectory("zarnock-test-").FullName;

    public string this[string name] => System.IO.Path.Combine(Path, name);

    public void Dispose()
    {
        (Folders.Root, Folders.Content) = (m_previousRoot, m_previousContent);
        Directory.Delete(Path, recursive: true);
    }
}
