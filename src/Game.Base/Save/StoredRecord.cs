using System.Text.Json;
using Newtonsoft.Json;
using Zarnock.Engine;

namespace Zarnock.Game.Save;

/// <summary>A record as the file has it, until somebody reads or replaces it; then the object itself, which its owner goes on changing.</summary>
sealed class StoredRecord
{
    readonly bool m_isRecord = true;
    readonly string? m_typeName;
    string? m_json;
    object? m_value;

    public StoredRecord(object value) => m_value = value;

    public StoredRecord(JsonElement element)
    {
        m_json = element.GetRawText();
        m_isRecord = element.ValueKind == JsonValueKind.Object;
        if (m_isRecord && element.TryGetProperty("$type", out var type)) m_typeName = type.GetString()!.Split(',')[0];
    }

    /// <summary>False for a record of a class that the game no longer has. Asked late: a class may be named after the file was read.</summary>
    public bool IsKnown => m_isRecord && (m_typeName is null || StoredNames.Find(m_typeName) is not null);

    /// <summary>It was asked for in vain.</summary>
    public bool IsUnreadable { get; private set; }

    /// <exception cref="InvalidCastException">It is a record of another class.</exception>
    public object Read(Type type)
    {
        try
        {
            var value = m_value ?? JsonConvert.DeserializeObject(m_json!, SaveJson.Settings);
            return value?.GetType() == type ? m_value = value : throw new InvalidCastException($"The stored record is no {type.Name}.");
        }
        catch
        {
            IsUnreadable = true;
            throw;
        }
    }

    /// <summary>Reads the record for nobody.</summary>
    public void Rehearse()
    {
        try
        {
            if (IsKnown) JsonConvert.DeserializeObject(m_json!, SaveJson.Settings);
        }
        catch (Exception)
        {
            // Besides what may be wrong with it: some records ask for the time, and there is no game yet that has one.
        }
    }

    public void Replace(object value) => m_value = value;

    /// <summary>One record that can't be written must not keep the others from it: it stays as it was, or is left out.</summary>
    public string? GetJson(string key)
    {
        if (m_value is null) return m_json;
        try
        {
            return m_json = JsonConvert.SerializeObject(m_value, typeof(object), SaveJson.Settings);
        }
        catch (Exception e)
        {
            Log.Write(new(LogSeverity.Error, $"Failed to serialize game data: {key}: {e.Message}", e));
            return m_json;
        }
    }
}
