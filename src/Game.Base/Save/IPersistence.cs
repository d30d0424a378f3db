using R3;

namespace Zarnock.Game.Save;

/// <summary>A record that can be stored, and its key.</summary>
public interface IPersistence
{
    string SaveKey { get; }

    /// <summary>Called when nothing was stored and the record has its defaults.</summary>
    void OnCreated();

    /// <summary>The record. Its class tells what to read.</summary>
    object Persistence { get; set; }

    ReactiveProperty<bool> Loaded { get; }
}

/// <summary>Implemented by a record that gets a file of its own.</summary>
public interface ISeparateSavePath
{
    /// <summary>The file's name without extension.</summary>
    string FilePath { get; }
}

public enum PersistenceReadResult
{
    Loaded = 0,
    LoadedFromFormerKey = 1,
    /// <summary>Nothing could be read: the record has its defaults.</summary>
    Created = 2,
    Failed = 3,
}

/// <summary>A key under which earlier versions of the game stored a data model. The latest is declared last.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false, AllowMultiple = true)]
public sealed class FormerSaveKeyAttribute(string saveKey) : Attribute
{
    public string SaveKey { get; } = saveKey;
}
