using System.Globalization;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Save;

/// <summary>Finds out at each start which storage has the saves, and moves them to the newest one.</summary>
sealed class StorageMigration(List<IPersistence> persistences, List<IStorage> storages, bool enableMigration)
{
    readonly Dictionary<int, IStorage> m_storages = storages.ToDictionary(storage => storage.Version);

    static string DataPath => Path.Combine(Folders.Persistent, "storage-migration.json");

    /// <summary>The storage to use from now on.</summary>
    public async Task<IStorage> Run(CancellationToken token = default)
    {
        var saved = GetSavedStorageVersion();
        var target = m_storages.Values.MaxBy(storage => storage.Version)!;
        if (saved == target.Version)
        {
            Log.Info($"Cached storage version: {saved}; Max version: {target.Version}. No need to migrate");
            return target;
        }
        if (saved > target.Version)
        {
            Log.Error($"Couldn't find storage with version: {saved}. Max available storage is {GetStorageDisplayString(target)}.\n"
                + "Will be using older saves. Save data may be lost");
            SetSavedStorageVersion(target.Version);
            return target;
        }
        if (!m_storages.TryGetValue(saved, out var source))
        {
            Log.Error($"Couldn't find storage with version: {saved}. Using max version storage {GetStorageDisplayString(target)}");
            return target;
        }
        if (enableMigration) return await PerformMigration(source, target, token);
        Log.Info($"Storage migration is available, but disabled. Using {GetStorageDisplayString(source)}");
        return source;
    }

    async Task<IStorage> PerformMigration(IStorage source, IStorage target, CancellationToken token)
    {
        // The version may have been lost: then the newer storage has the saves, and older ones must not replace them.
        if (!await HoldsSaves(target))
        {
            try
            {
                var records = (await Task.WhenAll(persistences.ConvertAll(p => LoadPersistence(source, p, token)))).ToDictionary();
                // What has a file of its own comes first, the saves themselves last: a move that breaks off in between is made again.
                foreach (var file in records.Where(entry => entry.Value is not null).GroupBy(entry => entry.Value is ISeparateSavePath).OrderByDescending(file => file.Key))
                {
                    foreach (var (key, record) in file) target.Write(key, record!);
                    await target.ApplyChanges();
                }
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                // The next start tries again, and must not take half of a move for the saves.
                Log.Exception(e);
                target.Clear();
                return source;
            }
        }
        SetSavedStorageVersion(target.Version);
        Log.Info($"Conversion from {GetStorageDisplayString(source)} to {GetStorageDisplayString(target)} was successful");
        return target;
    }

    async Task<bool> HoldsSaves(IStorage storage)
    {
        foreach (var persistence in persistences.Where(p => p.Persistence is not ISeparateSavePath))
            if (await storage.HasProperty(persistence.SaveKey)) return true;
        return false;
    }

    static async Task<KeyValuePair<string, object?>> LoadPersistence(IStorage storage, IPersistence persistence, CancellationToken token)
    {
        try
        {
            return new(persistence.SaveKey, await storage.ReadAsync(persistence.SaveKey, persistence.Persistence.GetType(), token));
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"Error while loading DataModel {persistence} by key {persistence.SaveKey}: {e.Message}\n{e.StackTrace}", e);
        }
    }

    /// <summary>1 when nothing is known.</summary>
    static int GetSavedStorageVersion() =>
        SafeFile.TryRead<object>(DataPath, static digits => int.Parse(digits, CultureInfo.InvariantCulture)) as int? ?? 1;

    static void SetSavedStorageVersion(int version)
    {
        try
        {
            SafeFile.Write(DataPath, Encoding.UTF8.GetBytes(version.ToString(CultureInfo.InvariantCulture)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start finds the saves where they are.
            Log.Write(new(LogSeverity.Warning, $"The version of the storage can't be written: {e.Message}", e));
        }
    }

    static string GetStorageDisplayString(IStorage storage) => $"{storage.GetType().Name} (Version {storage.Version})";
}
