using System.Buffers;
using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>
/// Keeps records in a few compressed files, most of them in "save.sav". All are in memory; a file is written when one of its records was.
/// </summary>
sealed class SaveFileStorage : IStorage
{
    public const string DefaultSaveName = "save", SaveExtension = "sav", SaveFileListName = "save_files";

    /// <summary>The other files of a save, and those of older storages: no saves of their own.</summary>
    static readonly string[] s_helperSuffixes = ["_backup", "_temp", "_pref"];

    readonly Dictionary<string, SaveFile> m_files = [];

    /// <exception cref="IOException">A save is there but can't be opened.</exception>
    public SaveFileStorage()
    {
        var (listed, found) = GetSaveFileNames();
        // The player's records are in one of them. What is in the others can be fetched again, and must not keep the game from starting.
        foreach (var name in listed.Concat(found))
            if ((name == DefaultSaveName ? Load(name) : TryLoad(name)) is { } data) m_files[name] = new(name, data);
    }

    /// <summary>
    /// Reads the saves and forgets them again. Most of a first reading is to look through the classes of the records, which then needs no time when the
    /// game is waited for. What is wrong with the saves is told and mended when they are read in earnest.
    /// </summary>
    public static void Rehearse()
    {
        var path = GetSavePath(DefaultSaveName);
        try
        {
            if (File.Exists(path)) new SaveFileData(ZipExtensions.Decompress(File.ReadAllBytes(path), limit: long.MaxValue)).Rehearse();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or System.Text.Json.JsonException) { }
    }

    public int Version => 2;

    public Task<bool> HasProperty(string key) => Task.FromResult(Find(key) is not null);

    public void Write(string key, object value)
    {
        var name = (value as ISeparateSavePath)?.FilePath ?? DefaultSaveName;
        if (!m_files.TryGetValue(name, out var file))
        {
            m_files[name] = file = new SaveFile(name, new());
            WriteList();
        }
        file.Data.Set(key, value);
    }

    public Task<object?> ReadAsync(string key, Type type, CancellationToken token = default)
    {
        var record = Find(key) ?? throw new KeyNotFoundException($"No save data found for key {key}, type {type.Name}");
        return Task.FromResult<object?>(record.Read(type));
    }

    /// <summary>Writes the files with changes. Ends when all that was saved up to now is on the disk; a file that can't be written is an error.</summary>
    public Task ApplyChanges() => Task.WhenAll(m_files.Values.Select(file => file.Save()));

    public void Clear()
    {
        foreach (var (name, file) in m_files)
        {
            file.Data.Clear();
            SafeFile.Delete(GetSavePath(name), GetBackupSavePath(name));
        }
    }

    internal static string GetSavePath(string name) => Folders.PathInside(Folders.Persistent, $"{name}.{SaveExtension}");
    internal static string GetBackupSavePath(string name) => GetSavePath($"{name}_backup");

    StoredRecord? Find(string key) => m_files.Values.Select(file => file.Data.Find(key)).FirstOrDefault(record => record is not null);

    /// <summary>The listed names, and whatever else lies there: a list that is damaged or old must not cost a save.</summary>
    static (IEnumerable<string> Listed, IEnumerable<string> Found) GetSaveFileNames()
    {
        var listed = SafeFile.TryRead(GetSavePath(SaveFileListName), bytes => JsonConvert.DeserializeObject<string[]>(Encoding.UTF8.GetString(bytes))!,
            GetBackupSavePath(SaveFileListName)) ?? [DefaultSaveName];
        var files = Directory.Exists(Folders.Persistent) ? Directory.GetFiles(Folders.Persistent, $"*.{SaveExtension}") : [];
        var found = files.Select(path => Path.GetFileNameWithoutExtension(path)).Order(StringComparer.Ordinal).ToArray();
        var backups = found.Where(name => name.EndsWith("_backup", StringComparison.Ordinal)).Select(name => name.RemoveSuffix("_backup"));
        var saves = found.Union(backups).Where(name => name != SaveFileListName && !Array.Exists(s_helperSuffixes, name.EndsWith)).ToArray();
        return (listed.OfType<string>().Intersect(saves), saves.Except(listed));
    }

    /// <summary>Null for what is none of the game's: an empty file, a pipe that nobody writes to, a link to what is gone.</summary>
    static SaveFileData? TryLoad(string name)
    {
        try
        {
            return Array.Exists([GetSavePath(name), GetBackupSavePath(name)], static path => new FileInfo(path) is { Exists: true, Length: > 0 }) ? Load(name) : null;
        }
        catch (IOException e)
        {
            Log.Write(new(LogSeverity.Warning, $"\"{name}.{SaveExtension}\" is left out: {e.Message}", e));
            return null;
        }
    }

    static SaveFileData Load(string name)
    {
        var isMain = File.Exists(GetSavePath(name));
        return SafeFile.Read(GetSavePath(name), Parse, GetBackupSavePath(name)) ?? new();

        SaveFileData Parse(byte[] content)
        {
            try
            {
                return new(ZipExtensions.Decompress(content, limit: long.MaxValue));
            }
            catch (Exception e) when (isMain)
            {
                isMain = false;
                Log.Error($"Failed to load main save file:\n{e}");
                throw;
            }
        }
    }

    void WriteList()
    {
        try
        {
            SafeFile.Write(GetSavePath(SaveFileListName), Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(m_files.Keys)), GetBackupSavePath(SaveFileListName),
                GetSavePath($"{SaveFileListName}_temp"));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The files are found without the list too.
            Log.Write(new(LogSeverity.Warning, $"The list of save files can't be written: {e.Message}", e));
        }
    }

    sealed class SaveFile(string name, SaveFileData data) : FileWriter.IContent
    {
        FileWriter? m_writer;

        public SaveFileData Data => data;

        public Task Save()
        {
            if (data.IsDirty) (m_writer ??= new(this)).Request();
            return m_writer?.Done ?? Task.CompletedTask;
        }

        /// <summary>Here and now: the records may change while the file is on its way.</summary>
        Task? FileWriter.IContent.Serialize(ArrayBufferWriter<byte> bytes)
        {
            var content = data.Serialize();
            data.IsDirty = false;
            Encoding.UTF8.GetBytes(content, bytes);
            return null;
        }

        void FileWriter.IContent.Store(ReadOnlySpan<byte> bytes) =>
            SafeFile.Write(GetSavePath(name), ZipExtensions.Compress(bytes), GetBackupSavePath(name), GetSavePath($"{name}_temp"));

        void FileWriter.IContent.OnFailed(Exception error, bool isFirst)
        {
            if (isFirst) Log.Write(new(LogSeverity.Error, $"\"{name}.{SaveExtension}\" can't be saved: {error.Message}", error));
        }
    }
}
