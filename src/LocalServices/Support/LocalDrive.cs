/*
 * Keeps uploaded files in a local folder behind the interface of a cloud drive. Connect looks at
 * the key's text and returns this same object as the service. PathOf makes a place on the disk out
 * of a name and its parent's id, and Describe makes the new id out of the same two, so a folder's
 * id serves as parentId for what goes into it.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>Answers for the developers' drive with the folder "Drive" beside the saves. The id of a file is its path in there.</summary>
sealed class LocalDrive : ICloudDrive, IDriveService
{
    public IDriveService Connect(string serviceKeyJson) =>
        serviceKeyJson.Contains("\"service_account\"") ? this : throw new FormatException("This is not the key of a service account.");

    /// <summary>
    /// Gives one folder or none: it looks for this name alone, and a file of that name is not
    /// listed.
    /// </summary>
    public Task<IReadOnlyList<DriveFile>> ListAsync(string name, string parentId, CancellationToken token) =>
        Background.Run<IReadOnlyList<DriveFile>>(() => Directory.Exists(PathOf(name, parentId)) ? [Describe(name, parentId, DriveFile.FolderMimeType)] : [], token);

    public Task<DriveFile> CreateFolderAsync(string name, string parentId, CancellationToken token) => Background.Run(() =>
    {
        Directory.CreateDirectory(PathOf(name, parentId));
        return Describe(name, parentId, DriveFile.FolderMimeType);
    }, token);

    public Task<DriveFile?> UploadAsync(string name, string parentId, Stream content, string mimeType, CancellationToken token) => Background.Run<DriveFile?>(() =>
    {
        // The parent's folder has to exist, or File.Create throws; a file of the same name is
        // overwritten.
        using (var file = File.Create(PathOf(name, parentId))) content.CopyTo(file);
        return Describe(name, parentId, mimeType);
    }, token);

    static DriveFile Describe(string name, string parentId, string mimeType) =>
        new(Path.Combine(parentId, name), name, mimeType, new(File.GetCreationTimeUtc(PathOf(name, parentId)), TimeSpan.Zero));

    static string PathOf(string name, string parentId) => Folders.PathInside(Path.Combine(Folders.Persistent, "Drive"), Path.Combine(parentId, name));
}
