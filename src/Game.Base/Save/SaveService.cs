/*
 * Loads and writes persistences by key through the one storage that Initialize hands over; until
 * then reads and writes throw. A read tries the present key, then the former ones, and when none
 * gives a record it writes the default data instead. WritePersistence only passes a record to the
 * storage, and ApplyChangesAsync then has the storage apply what was written, firing
 * SaveFailedSignal when that fails.
 */
using System.Reflection;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Save;

sealed class SaveService(SignalBus signals) : ISaveService
{
    readonly ReactiveProperty<bool> m_isInitialized = new(false);
    IStorage? m_currentStorage;

    public ReadOnlyReactiveProperty<bool> IsInitialized => m_isInitialized;
    public ReactiveProperty<bool> IsSaveAllowed { get; } = new(true);

    IStorage Storage => m_currentStorage ?? throw new InvalidOperationException("SaveService is not initialized");

    public void Initialize(IStorage storage)
    {
        // The storage must be set before the flag, since subscribers to IsInitialized run at once
        // and may already read.
        m_currentStorage = storage;
        m_isInitialized.Value = true;
    }

    public Task<bool> HasPropertyAsync(string propertyName, CancellationToken token = default) => Storage.HasProperty(propertyName);

    public async Task<PersistenceReadResult> ReadPersistenceAsync(IPersistence persistence, CancellationToken token = default)
    {
        // The present key goes first, so a newer record wins over older ones: with SaveKey "c" and
        // former keys found as "a", "b", the order is c, b, a.
        string[] keys = [persistence.SaveKey, .. GetReadKeys(persistence.GetType())];
        foreach (var key in keys)
        {
            // Caught for each key, so that an unreadable record doesn't keep the next key from
            // being tried.
            try
            {
                if (!await Storage.HasProperty(key)) continue;
                persistence.Persistence = await Storage.ReadAsync(key, persistence.Persistence.GetType(), token)
                    ?? throw new InvalidDataException("There is nothing under the key.");
                // The record isn't moved here: the result tells the caller that it still lies
                // under a former key.
                return key == keys[0] ? PersistenceReadResult.Loaded : PersistenceReadResult.LoadedFromFormerKey;
            }
            catch (Exception e)
            {
                var tried = string.Join(", ", keys.Select(k => $"'{k}'"));
                Log.Write(new(LogSeverity.Error, $"Error on load {persistence} by keys [{tried}]. Last failed key '{key}': {e.Message}\n{e.StackTrace}", e));
            }
        }
        return CreateDefault(persistence);
    }

    PersistenceReadResult CreateDefault(IPersistence persistence)
    {
        var name = persistence.GetType().FullName;
        Log.Warning($"Could not load Persistence '{name}'; Creating default data...");
        try
        {
            WritePersistence(persistence);
            // Setting it may do more than store it.
            persistence.Persistence = persistence.Persistence;
            return PersistenceReadResult.Created;
        }
        catch (Exception e)
        {
            Log.Write(new(LogSeverity.Error, $"Error while writing default data for Persistence '{name}': {e}", e));
            return PersistenceReadResult.Failed;
        }
    }

    public void WritePersistence(IPersistence persistence) => Storage.Write(persistence.SaveKey, persistence.Persistence);

    public void ApplyChanges() => ApplyChangesAsync().Forget();

    /// <summary>
    /// Failures reach those who await this, such as SaveUtils.WhenSaved, as well as listeners of
    /// the signal.
    /// </summary>
    public async Task ApplyChangesAsync()
    {
        // Nothing was written yet.
        if (m_currentStorage is null) return;
        try
        {
            await m_currentStorage.ApplyChanges();
        }
        catch
        {
            signals.TryFire(new SaveFailedSignal());
            throw;
        }
    }

    /// <summary>The keys of earlier versions, the latest first.</summary>
    internal static List<string> GetReadKeys(Type type) =>
        [.. type.GetCustomAttributes<FormerSaveKeyAttribute>(inherit: false).Select(a => a.SaveKey).Reverse().Where(k => !string.IsNullOrWhiteSpace(k)).Distinct()];
}
