using Zarnock.Engine.Tasks;

namespace Halvane;

/// <summary>Reads the files that were pasted or dropped.</summary>
public static class MediaFileReader
{
    /// <param name="fileReference">A path, or a file's address.</param>
    /// <returns>Null when it can't be read.</returns>
    public static byte[]? Read(string? fileReference)
    {
        if (string.IsNullOrEmpty(fileReference)) return null;
        try
        {
            // A pipe or a device claims to be empty, and may never end.
            var file = new FileInfo(ResolvePath(fileReference));
            return file.Length == 0 ? [] : File.ReadAllBytes(file.FullName);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return null;
        }
    }

    public static Task<byte[]?> ReadAsync(string? fileReference) =>
        string.IsNullOrEmpty(fileReference) ? Task.FromResult<byte[]?>(null) : Background.Run(() => Read(fileReference));

    public static string ResolvePath(string fileReference) => IsLocalFileAddress(fileReference) ? new Uri(fileReference).LocalPath : fileReference;

    /// <summary>An address that names another machine is none: pasting must not call anybody.</summary>
    internal static bool IsLocalFileAddress(string reference) =>
        reference.StartsWith("file://", StringComparison.Ordinal) && Uri.TryCreate(reference, UriKind.Absolute, out var address) && !address.IsUnc;
}
