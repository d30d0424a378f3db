using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>The saves as a whole: all records as one text, to be sent, kept or brought back.</summary>
public static class SaveUtils
{
    /// <summary>Where the binary records are.</summary>
    public static string SaveDir => Path.Combine(Folders.Persistent, "MemPack");
    public static string SaveDirBackup => Path.Combine(Folders.Persistent, "MemPackBackup");

    /// <summary>The name of the file that holds a binary record alone.</summary>
    public static string GetBinaryFileName(string saveKey) => $"{saveKey}.mempak";

    /// <summary>False while binary records must leave their files alone.</summary>
    public static bool StatusRecordingSavesToFile { get; private set; } = true;

    static DataModel[] Models => ProjectContext.Instance.Container.ResolveAll<DataModel>();

    public static void SetStatusRecordingSavesToFile(bool status) => StatusRecordingSavesToFile = status;

    /// <summary>What all data models hold now, but for those of some classes. One that can't be written down is left out.</summary>
    public static SaveSnapshot GetCurrentsDataModels(IReadOnlyCollection<Type>? ignored = null)
    {
        var snapshot = new SaveSnapshot();
        foreach (var model in Models.Where(model => ignored?.Contains(model.GetType()) != true))
        {
            try
            {
                var json = JsonConvert.SerializeObject(model.Persistence, SaveJson.Indented);
                snapshot.SaveStorageDataList.Add(new() { Key = model.SaveKey, Data = json });
            }
            catch (Exception e)
            {
                Log.Write(new(LogSeverity.Error, $"Failed to serialize {model.GetType().Name}: {e.Message}", e));
            }
        }
        return snapshot;
    }

    /// <summary>The same as one packed text. When it is longer than the limit, only its length is told.</summary>
    public static string GetCurrentsDataModelsString(IReadOnlyCollection<Type>? ignored = null, int limit = int.MaxValue) => Pack(GetCurrentsDataModels(ignored), limit);

    /// <summary>What the storage of earlier versions holds for each data model. Nothing needs to be loaded for it.</summary>
    public static SaveSnapshot GetCurrentSnapshot() => new()
    {
        SaveStorageDataList = [.. Models.Select(model => new SaveStorageData { Key = model.SaveKey, Data = Preferences.GetString(model.SaveKey) })],
    };

    public static string GetCurrentSnapshotString(int limit = int.MaxValue) => Pack(GetCurrentSnapshot(), limit);

    static string Pack(SaveSnapshot snapshot, int limit)
    {
        var text = JsonConvert.SerializeObject(snapshot, SaveJson.Settings).CompressToBase64();
        return text.Length <= limit ? text : $"Overload: storage length = {text.Length}";
    }

    /// <exception cref="FormatException">The text is no Base64.</exception>
    /// <exception cref="InvalidDataException">It is not packed, or holds something else.</exception>
    public static SaveSnapshot GetSaveSnapshotFromString(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<SaveSnapshot>(text.DecompressFromBase64()) ?? throw new InvalidDataException("The text holds no saves.");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException("The text holds no saves.", e);
        }
    }

    /// <summary>
    /// Gives the data models what a snapshot holds, and saves them. Models that it does not know stay as they are, and so do those whose record
    /// can't be read.
    /// </summary>
    public static void ApplyDataModelsFromSnapshot(SaveSnapshot snapshot, IReadOnlyCollection<Type>? ignored = null)
    {
        if (snapshot.SaveStorageDataList is null)
        {
            Log.Warning("SaveSnapshot is null or contains no data");
            return;
        }
        var records = snapshot.SaveStorageDataList.OfType<SaveStorageData>().ToLookup(record => record.Key, record => record.Data);
        foreach (var model in Models.Where(model => ignored?.Contains(model.GetType()) != true))
        {
            // When a model has two records, the later one is newer.
            if (records[model.SaveKey].LastOrDefault() is not { } json) continue;
            try
            {
                model.Persistence = JsonConvert.DeserializeObject(json, model.Persistence.GetType(), SaveJson.Indented)
                    ?? throw new InvalidDataException("The text holds no record.");
                model.Save();
            }
            catch (Exception e)
            {
                Log.Write(new(LogSeverity.Error, $"Failed to deserialize data for {model.GetType().Name}: {e.Message}", e));
            }
        }
    }

    /// <summary>Ends when everything that was saved is on the disk, and fails as soon as something can't be written.</summary>
    public static Task WhenSaved() =>
        Task.WhenAll([.. Models.Select(model => model.Saving), ProjectContext.Instance.Container.Resolve<ISaveService>().ApplyChangesAsync()]);

    /// <summary>Where <see cref="CreateSaveFile"/> writes when it is not told otherwise.</summary>
    public static string GetOldSystemSaveFilePath() => Path.Combine(Folders.Persistent, "Other", "metafile.txt");

    public static string GetNewSystemSaveFilePath() => SaveFileStorage.GetSavePath(SaveFileStorage.DefaultSaveName);

    /// <summary>Writes all records, or another text, to a file in a folder of its own, and gives its path.</summary>
    public static string CreateSaveFile(string text = "", string folder = "Other", string name = "metafile", string extension = ".txt")
    {
        var path = Folders.PathInside(Folders.Persistent, Path.Combine(folder, name + extension));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, (text != "" ? text : GetCurrentsDataModelsString()) + Environment.NewLine);
        return path;
    }
}
