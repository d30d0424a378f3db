using System.Runtime.CompilerServices;

namespace Zarnock.Testing;

/// <summary>What a test reads as it stands in the project.</summary>
public static class SourceFile
{
    /// <param name="path">From the test's own folder on.</param>
    public static string Beside(string path, [CallerFilePath] string test = "") => Path.Combine(Path.GetDirectoryName(test)!, path);
}
