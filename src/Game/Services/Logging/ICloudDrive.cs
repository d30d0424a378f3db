namespace Zarnock.Game.Services;

public sealed record DriveFile(string Id, string Name, string MimeType, DateTimeOffset? CreatedTime = null, bool? Trashed = false)
{
    public const string FolderMimeType = "application/vnd.google-apps.folder";
}

/// <summary>Where the developers keep their files.</summary>
public interface ICloudDrive
{
    /// <summary>Signs in with the key of a service account, to read and to write.</summary>
    /// <exception cref="FormatException">The text is no key.</exception>
    IDriveService Connect(string serviceKeyJson);
}

public interface IDriveService
{
    /// <summary>All that has a name in a folder: there may be several.</summary>
    Task<IReadOnlyList<DriveFile>> ListAsync(string name, string parentId, CancellationToken token);

    Task<DriveFile> CreateFolderAsync(string name, string parentId, CancellationToken token);

    /// <summary>Null when the drive did not take it.</summary>
    Task<DriveFile?> UploadAsync(string name, string parentId, Stream content, string mimeType, CancellationToken token);
}
