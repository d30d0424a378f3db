using System.Buffers;
using MemoryPack;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>
/// A data model with a binary file of its own, written at the end of the frame in which it was saved. A record that was never written so is
/// read from the other saves.
/// </summary>
public abstract class BinaryDataModel<T> : DataModel<T>, FileWriter.IContent where T : class, new()
{
    [Inject] readonly ISaveService m_saveService = null!;
    [Inject] readonly SignalBus m_signals = null!;
    FileWriter? m_writer;

    public string SavePath => Path.Combine(SaveUtils.SaveDir, FileName);
    public string SavePathBackup => Path.Combine(SaveUtils.SaveDirBackup, FileName);

    internal override Task Saving => m_writer?.Done ?? Task.CompletedTask;

    internal override FileWriter Writer => m_writer ??= new(this) { First = SavedFirst?.Writer };

    /// <summary>What must be on the disk before this, where both change at once.</summary>
    protected virtual DataModel? SavedFirst => null;

    string FileName => SaveUtils.GetBinaryFileName(SaveKey);

    public override void SaveLater()
    {
        if (Loaded.Value && SaveUtils.StatusRecordingSavesToFile) Writer.RequestLater();
        else Save();
    }

    protected override void SaveLoaded()
    {
        if (SaveUtils.StatusRecordingSavesToFile) Writer.Request();
        else base.SaveLoaded();
    }

    public override Task<bool> LoadAsync()
    {
        var (isThere, tries) = (File.Exists(SavePath), 0);
        var record = SafeFile.Read(SavePath, Parse, SavePathBackup);
        if (tries > (record is null ? 0 : 1))
            ProjectDebug.SendCrashlytics($"[BinaryStorage][{typeof(T).FullName}] Error load {(record is null ? "back" : "core")} save-{(isThere ? 0 : 1)} [{typeof(T).Name}]");
        if (record is null) return base.LoadAsync();
        if (tries > 1) ProjectDebug.LogWarning(this, $"[{typeof(T).FullName}] Сейв файл не был найден, но был найден и загружен бекап для восстановления [{typeof(T).Name}]");
        Persistence = record;
        Loaded.Value = true;
        return Task.FromResult(true);

        T Parse(byte[] content)
        {
            tries++;
            return BinaryRecords.ReadFile<T>(content);
        }
    }

    Task? FileWriter.IContent.Serialize(ArrayBufferWriter<byte> bytes)
    {
        try
        {
            BinaryRecords.WriteFile(bytes, Data);
            return null;
        }
        catch (MemoryPackSerializationException e)
        {
            ProjectDebug.LogWarning(this, $"[{typeof(T).Name}] The binary save failed: {e.Message}. Resorting to base save method");
            return SaveWithTheOthers();
        }
    }

    void FileWriter.IContent.Store(ReadOnlySpan<byte> bytes) => SafeFile.Write(SavePath, bytes, SavePathBackup);

    void FileWriter.IContent.OnFailed(Exception error, bool isFirst)
    {
        if (isFirst) Log.Write(new(LogSeverity.Error, $"{GetType().Name} can't be saved: {error.Message}", error));
        m_signals.TryFire(new SaveFailedSignal());
    }

    async Task SaveWithTheOthers()
    {
        base.SaveLoaded();
        // The older files would be read first. They go only when the record is safe elsewhere.
        await m_saveService.ApplyChangesAsync();
        SafeFile.Delete(SavePath, SavePathBackup);
    }
}
