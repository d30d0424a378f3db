using System.Text;
using System.Text.Json;

namespace Zarnock.Game.Save;

/// <summary>The records of one save file, by their keys. Those that nobody asks for stay as they are, also through later versions.</summary>
sealed class SaveFileData
{
    readonly Dictionary<string, StoredRecord> m_records = [];

    public SaveFileData() { }

    /// <param name="json">One object: each member is a record under its key.</param>
    public SaveFileData(ReadOnlyMemory<byte> json)
    {
        using var document = JsonDocument.Parse(json);
        foreach (var record in document.RootElement.EnumerateObject()) m_records[record.Name] = new StoredRecord(record.Value);
    }

    /// <summary>A record was written since the file was.</summary>
    public bool IsDirty { get; set; }

    /// <summary>Null also for a record whose class is gone.</summary>
    public StoredRecord? Find(string key) => m_records.TryGetValue(key, out var record) && record.IsKnown ? record : null;

    public void Set(string key, object value)
    {
        IsDirty = true;
        if (m_records.TryGetValue(key, out var known))
        {
            if (known is { IsKnown: true, IsUnreadable: false })
            {
                known.Replace(value);
                return;
            }
            // What could not be read is not thrown away: a later version may know how.
            m_records[$"{key} (unreadable)"] = known;
        }
        m_records[key] = new StoredRecord(value);
    }

    /// <summary>Reads all records that are not read from files of their own, for nobody.</summary>
    public void Rehearse()
    {
        foreach (var (key, record) in m_records)
            if (!File.Exists(Path.Combine(SaveUtils.SaveDir, SaveUtils.GetBinaryFileName(key)))) record.Rehearse();
    }

    public void Clear() => m_records.Clear();

    public string Serialize()
    {
        var json = new StringBuilder("{");
        foreach (var (key, record) in m_records)
        {
            if (record.GetJson(key) is not { } text) continue;
            if (json.Length > 1) json.Append(',');
            json.Append(Newtonsoft.Json.JsonConvert.ToString(key)).Append(':').Append(text);
        }
        return json.Append('}').ToString();
    }
}
