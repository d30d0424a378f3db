namespace Zarnock.Game.Save;

/// <summary>What all data models hold at one moment.</summary>
public sealed class SaveSnapshot
{
    public List<SaveStorageData> SaveStorageDataList { get; set; } = [];
}

/// <summary>One record: the key of its model, and its content as JSON.</summary>
public sealed class SaveStorageData
{
    public string Key { get; set; } = "";
    public string Data { get; set; } = "";
}
