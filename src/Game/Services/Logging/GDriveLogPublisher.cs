using System.Globalization;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Takes logs to the developers.</summary>
public interface ILogPublisher
{
    /// <param name="publishTimestampOverride">The local time under whose date it is filed; now, when there is none.</param>
    Task PublishLogsAsync(string fileName, string contents, DateTime? publishTimestampOverride = null, CancellationToken token = default);

    /// <summary>Everything that was logged in this run.</summary>
    Task PublishAllLogsAsync(DateTime? publishTimestampOverride = null, CancellationToken token = default);
}

public sealed class LogPublisherConfig
{
    public string LogFolderId = "";

    /// <summary>The name of the secret that holds the key to the drive.</summary>
    public string ServiceKeySecretId = "";
}

/// <summary>Files logs on the developers' drive, in a folder for each program and in that one for each day.</summary>
public sealed class GDriveLogPublisher(LogPublisherConfig config, ILogHistory history, ISecretProvider secrets, ICloudDrive drive, GameTime time) : ILogPublisher
{
    // The drive allows two folders of one name: only one upload at a time may look for a folder and make it.
    readonly Dictionary<(string Parent, string Name), SemaphoreSlim> m_gates = [];
    IDriveService? m_service;

    public string RootFolderId => config.LogFolderId;

    public async Task PublishAllLogsAsync(DateTime? publishTimestampOverride = null, CancellationToken token = default)
    {
        var now = publishTimestampOverride ?? time.LocalNow;
        await PublishLogsAsync(FormattableString.Invariant($"{Device.Current.Id}_{now:yyyy-MM-dd_HH-mm-ss}.log"), history.GetLogs(), now, token);
    }

    public async Task PublishLogsAsync(string fileName, string contents, DateTime? publishTimestampOverride = null, CancellationToken token = default)
    {
        if (await TryInitialize(token) is not { } service) Log.Warning("Can't publish logs: initialization error");
        else if (!await NetworkExtension.CheckInternetConnectionAsync(token)) Log.Warning("Can't publish logs: no internet connection");
        else
        {
            var date = (publishTimestampOverride ?? time.LocalNow).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
            Log.Info("Started uploading log file");
            var appFolder = await GetOrCreateFolderAsync(service, Device.Current.AppId, RootFolderId, token);
            var dateFolder = await GetOrCreateFolderAsync(service, date, appFolder, token);
            Log.Info("Uploading file to Google Drive...");
            using var content = new MemoryStream(Encoding.UTF8.GetBytes(contents));
            if (await service.UploadAsync(fileName, dateFolder, content, "text/plain", token) is null) Log.Warning("Can't publish logs: the drive did not take the file");
            else Log.Info("Finished uploading log file");
        }
    }

    /// <summary>When several devices have made the folder at once, all settle on the same one.</summary>
    internal static DriveFile? ChooseCanonical(IEnumerable<DriveFile> candidates) => candidates
        .Where(file => file is { MimeType: DriveFile.FolderMimeType, Trashed: false })
        .OrderBy(file => file.CreatedTime ?? DateTimeOffset.MaxValue).ThenBy(file => file.Id, StringComparer.Ordinal).FirstOrDefault();

    async Task<IDriveService?> TryInitialize(CancellationToken token)
    {
        if (m_service is not null || !await NetworkExtension.CheckInternetConnectionAsync(token)) return m_service;
        try
        {
            m_service = drive.Connect(await secrets.GetSecretStringAsync(config.ServiceKeySecretId, token));
        }
        catch (SecretProviderException e)
        {
            Log.Warning($"Can't retrieve GoogleCredential from ISecretProvider ({e.ToLogHeader()}):\n{e}");
        }
        catch (IOException e)
        {
            Log.Error($"Error while creating GoogleDriveService:\n{e}");
        }
        catch (Exception e)
        {
            Log.Error($"Error while getting Google credentials from SecretProvider:\n{e}");
        }
        return m_service;
    }

    async Task<string> GetOrCreateFolderAsync(IDriveService service, string folderName, string parentId, CancellationToken token)
    {
        if (!m_gates.TryGetValue((parentId, folderName), out var gate)) m_gates[(parentId, folderName)] = gate = new(1);
        await gate.WaitAsync(token);
        try
        {
            Log.Info($"Looking for folder '{folderName}'...");
            var found = ChooseCanonical(await service.ListAsync(folderName, parentId, token));
            Log.Info(found is null ? $"Couldn't find folder '{folderName}'. Creating one..." : $"Found folder '{folderName}'");
            return (found ?? await service.CreateFolderAsync(folderName, parentId, token)).Id;
        }
        finally
        {
            gate.Release();
        }
    }
}
