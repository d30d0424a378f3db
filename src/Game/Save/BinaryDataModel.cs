using MemoryPack;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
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

    bool m_isSaving;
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
        if (m_isSaving) return;
        var saving = SaveAsync();
        GameHost.Current.FinishBeforeQuit(saving);
        saving.Forget();
    }

    public override void Load()
    {
        if (SafeFile.Read(SavePath, Read, SavePathBackup) is { } record)
        {
            Persistence = record;
            Loaded.Value = true;
            return;
        }
        base.Load();
    }

    /// <summary>Writes until nobody asked for it meanwhile. What can't be written now is tried again: nothing that was saved is given up.</summary>
    async Task SaveAsync()
    {
        m_isSaving = true;
        try
        {
            while (m_saveRequested)
            {
                await Wait.EndOfFrame();
                m_saveRequested = false;
                var content = MemoryPackSerializer.Serialize(Data);
                try
                {
                    await Background.Run(() => SafeFile.Write(SavePath, content, SavePathBackup));
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException)
                {
                    Log.Write(new(LogSeverity.Error, $"{GetType().Name} can't be saved: {e.Message}", e));
                    m_saveRequested = true;
                    var host = GameHost.Current;
                    if (host.IsQuitting) return;
                    var retry = host.Time.RealNow + RetryDelay;
                    await Wait.Until(() => host.Time.RealNow >= retry || host.IsQuitting);
                }
            }
        }
        finally
        {
            m_isSaving = false;
        }
    }

    /// <summary>Into a new record, so that members which the file lacks keep their defaults.</summary>
    static T Read(byte[] content)
    {
        var record = new T();
        MemoryPackSerializer.Deserialize(content, ref record!);
        return record ?? throw new InvalidDataException("The file holds no record.");
    }
}
