/*
 * Stores each record as indented JSON, under its key in the preferences or, if it names a path, in
 * a file. Two maps, kept in memory and in the preferences, lead back to these files: HasProperty
 * looks them up by key, ReadAsync by the stored name of the class. Write updates both maps
 * together.
 */
using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Save;

/// <summary>The storage of earlier versions: each record as a text in the preferences, or in a file of its own.</summary>
sealed class PrefsStorage : IStorage
{
    const string TypesFilesMapKey = "Quillmere.SaveSystem.PrefsStorage.TypesToFilesMap";

    /// <summary>The files of the records that have one, by their keys and by their classes' stored names.</summary>
    sealed record SaveFileCache(Dictionary<string, string> KeyToFileName, Dictionary<string, string> TypeToSaveFile);

    readonly SaveFileCache m_saveFileCache = LoadSaveFileCache();

    public int Version => 1;

    public Task<bool> HasProperty(string key) => Task.FromResult(Preferences.GetString(key).Length > 0
        || m_saveFileCache.KeyToFileName.TryGetValue(key, out var name) && ReadFile(name) is not null);

    public void Write(string key, object value)
    {
        var text = JsonConvert.SerializeObject(value, SaveJson.Indented);
        if (value is not ISeparateSavePath { FilePath: var name })
        {
            Preferences.SetString(key, text);
            return;
        }
        m_saveFileCache.TypeToSaveFile[StoredNames.Of(value.GetType())] = name;
        m_saveFileCache.KeyToFileName[key] = name;
        // Stored with every such write, as after a restart only this map tells which file belongs
        // to a record.
        Preferences.SetString(TypesFilesMapKey, JsonConvert.SerializeObject(m_saveFileCache));
        Log.Try(() => SafeFile.Write(GetFilePath(name), Encoding.UTF8.GetBytes(text)));
    }

    public Task<object?> ReadAsync(string key, Type type, CancellationToken token = default)
    {
        var text = m_saveFileCache.TypeToSaveFile.TryGetValue(StoredNames.Of(type), out var name) ? ReadFile(name) : "";
        // Also reached when the mapped file is missing or empty, so a record still in the
        // preferences is found.
        if (string.IsNullOrEmpty(text)) text = Preferences.GetString(key);
        return Task.FromResult(text.Length == 0 ? null : JsonConvert.DeserializeObject(text, type, SaveJson.Indented));
    }

    public Task ApplyChanges() => Preferences.Saving;

    /// <summary>All preferences go, also those of others.</summary>
    public void Clear()
    {
        foreach (var name in m_saveFileCache.TypeToSaveFile.Values) SafeFile.Delete(GetFilePath(name));
        Preferences.DeleteAll();
    }

    static string? ReadFile(string name) => SafeFile.Read(GetFilePath(name), Encoding.UTF8.GetString);

    /// <summary>
    /// SaveFileStorage leaves out names that end in "_pref", so it doesn't take these files for its
    /// own saves.
    /// </summary>
    static string GetFilePath(string name) => Folders.PathInside(Folders.Persistent, $"{name}_pref.sav");

    static SaveFileCache LoadSaveFileCache()
    {
        try
        {
            if (Preferences.GetString(TypesFilesMapKey) is { Length: > 0 } text
                && JsonConvert.DeserializeObject<SaveFileCache>(text) is { KeyToFileName: not null, TypeToSaveFile: not null } cache)
                return cache;
        }
        catch (JsonException e)
        {
            Log.Exception(e);
        }
        return new([], []);
    }
}
