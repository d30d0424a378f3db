namespace Zarnock.Game.Save;

/// <summary>A place for records. Writing changes its memory; <see cref="ApplyChanges"/> makes it last.</summary>
public interface IStorage
{
    int Version { get; }
    Task<bool> HasProperty(string key);
    void Write(string key, object value);

    /// <summary>Null when the storage holds nothing under the key, if it doesn't throw.</summary>
    Task<object?> ReadAsync(string key, Type type, CancellationToken token = default);

    Task ApplyChanges();

    /// <summary>Forgets everything, in memory and on disk.</summary>
    void Clear();
}
