using System.Buffers.Binary;
using System.Globalization;
using System.Text;
using System.Text.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.LocalServices;

/// <summary>
/// The files of the folder "remote", a value in each, as the two services that steer the game give them out: plainly, and as feature flags. A file
/// of the same name in the folder "rules" says who gets another value.
/// </summary>
/// <param name="keys">Those that are given out; null for all.</param>
sealed class LocalRemoteValues(IReadOnlyCollection<string>? keys, DateTime today)
{
    const string CalendarPrefix = "event_schedule_data";

    /// <summary>The calendars run for many years, and the game reads and keeps all that it is given: so it is given these months.</summary>
    const int MonthsBefore = 2, MonthsAhead = 13;

    readonly SortedDictionary<string, string> m_values = Read("remote", keys, today), m_rules = Read("rules", keys, today: null);

    public string Values => Join(m_values.Select(value => (value.Key, value.Value)).Prepend(("growthbook_config_version", $"{Version}")).DistinctBy(value => value.Item1));

    public string Features => Join([("status", "200"), ("features", Join(m_values.Keys.Union(m_rules.Keys).Select(key => (key, Feature(key)))))]);

    /// <summary>Changes with the definitions, so that the game never goes on with those of its last release. It must fit a float: 24 bits.</summary>
    uint Version => BinaryPrimitives.ReadUInt32BigEndian(Sha256.Of(Features)) >> 8;

    string Feature(string key) => Join([("defaultValue", m_values.GetValueOrDefault(key, "null")), ("rules", m_rules.GetValueOrDefault(key, "[]"))]);

    static string Join(IEnumerable<(string Name, string Json)> members) => $"{{{string.Join(',', members.Select(member => $"\"{member.Name}\":{member.Json}"))}}}";

    static SortedDictionary<string, string> Read(string folder, IReadOnlyCollection<string>? keys, DateTime? today)
    {
        var (files, path) = (new SortedDictionary<string, string>(StringComparer.Ordinal), $"server/{folder}/");
        foreach (var entry in AssetCatalog.Entries.Where(entry => entry.Kind == "server" && entry.File.StartsWith(path, StringComparison.Ordinal)))
        {
            var key = Path.GetFileNameWithoutExtension(entry.File);
            if (keys?.Contains(key) == false) continue;
            files[key] = today is { } day && key.StartsWith(CalendarPrefix, StringComparison.Ordinal) ? RunsAround(day, entry.FilePath) : File.ReadAllText(entry.FilePath);
        }
        return files;
    }

    /// <summary>The same all month long, so that the version stays.</summary>
    static string RunsAround(DateTime day, string calendarFile)
    {
        var month = new DateTime(day.Year, day.Month, 1);
        using var calendar = JsonDocument.Parse(File.ReadAllBytes(calendarFile));
        var runs = calendar.RootElement.EnumerateArray()
            .Where(run => Day(run, "end_time") >= month.AddMonths(-MonthsBefore) && Day(run, "start_time") < month.AddMonths(MonthsAhead));
        return $"[{string.Join(',', runs.Select(run => run.GetRawText()))}]";

        static DateTime Day(JsonElement run, string name) => DateTime.ParseExact(run.GetProperty(name).GetString().AsSpan(0, 10), "dd/MM/yyyy", CultureInfo.InvariantCulture);
    }
}
