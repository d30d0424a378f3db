using R3;

namespace Zarnock.Game.Save;

/// <summary>The door through which data models read and write their records.</summary>
public interface ISaveService
{
    ReadOnlyReactiveProperty<bool> IsInitialized { get; }

    /// <summary>While false, saving is skipped. Reading goes on.</summary>
    ReactiveProperty<bool> IsSaveAllowed { get; }

    void Initialize(IStorage storage);

    /// <summary>Begins to write out what was saved. The game does not quit before that is done.</summary>
    void ApplyChanges();

    /// <summary>Writes out what was saved, to the end. Fails when something can't be written now; it is tried again by itself.</summary>
    Task ApplyChangesAsync();

    Task<bool> HasPropertyAsync(string propertyName, CancellationToken token = default);

    /// <summary>Reads a record into its owner.</summary>
    Task<PersistenceReadResult> ReadPersistenceAsync(IPersistence persistence, CancellationToken token = default);

    void WritePersistence(IPersistence persistence);
}
