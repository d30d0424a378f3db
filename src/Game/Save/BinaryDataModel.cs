using MemoryPack;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>
/// A data model with a binary file of its own, written at the end of the frame in which it was saved. A record that was never written so is
/// read from the other saves.
/// </summary>
public abstract class BinaryDataModel<T> : DataModel<T> where T : class, new()
{
    const double RetryDelay = 5;

    [Inject] readonly ISaveService m_saveService = null!;
    [Inject] readonly SignalBus m_signals = null!;
    bool m_saveRequested;

    public string SavePath => Path.Combine(SaveUtils.SaveDir, FileName);
    public string SavePathBackup => Path.Combine(SaveUtils.SaveDirBackup, FileName);

    string FileName => $"{SaveKey}.mempak";

    protected override void SaveLoaded()
    {
        if (!SaveUtils.StatusRecordingSavesToFile)
        {
            base.SaveLoaded();
            return;
        }
        m_saveRequested = true;
        if (!Saving.IsCompleted) return;
        Saving = SaveAsync();
        GameHost.Current.FinishBeforeQuit(Saving);
        Saving.Forget();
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
            return BinaryRecords.Read<T>(content);
        }
    }

    /// <summary>Writes until nobody asked for it meanwhile. What can't be written now is tried again: nothing that was saved is given up.</summary>
    async Task SaveAsync()
    {
        var (host, hasFailed) = (GameHost.Current, false);
        while (m_saveRequested)
        {
            await Wait.EndOfFrame();
            m_saveRequested = false;
            try
            {
                await WriteAsync();
            }
            catch (Exception e)
            {
                if (!hasFailed) Log.Write(new(LogSeverity.Error, $"{GetType().Name} can't be saved: {e.Message}", e));
                hasFailed = true;
                m_signals.TryFire(new SaveFailedSignal());
                if (host.IsQuitting) return;
                m_saveRequested = true;
                var retry = host.Time.RealNow + RetryDelay;
                await Wait.Until(() => host.Time.RealNow >= retry || host.IsQuitting);
            }
        }
    }

    async Task WriteAsync()
    {
        try
        {
            var content = BinaryRecords.Write(Data);
            await Background.Run(() => SafeFile.Write(SavePath, content, SavePathBackup));
        }
        catch (MemoryPackSerializationException e)
        {
            ProjectDebug.LogWarning(this, $"[{typeof(T).Name}] The binary save failed: {e.Message}. Resorting to base save method");
            base.SaveLoaded();
            // The older files would be read first. They go only when the record is safe elsewhere.
            await m_saveService.ApplyChangesAsync();
            SafeFile.Delete(SavePath, SavePathBackup);
        }
    }
}
