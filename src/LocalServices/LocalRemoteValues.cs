using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Zarnock.Engine.Assets;

namespace Zarnock.LocalServices;

/// <summary>
/// The files of the folder "remote", a value in each, as the two services that steer the game give them out: plainly, and as feature flags. A file
/// of the same name in the folder "rules" says who gets another value.
/// </summary>
/// <param name="keys">Those that are given out; null for all.</param>
sealed class LocalRemoteValues(IReadOnlyCollection<string>? keys)
{
    readonly SortedDictionary<string, string> m_values = Read("remote", keys), m_rules = Read("rules", keys);

    public string Values => Join(m_values.Select(value => (value.Key, value.Value)).Prepend(("growthbook_config_version", $"{Version}")).DistinctBy(value => value.Item1));

    public string Features => Join([("status", "200"), ("features", Join(m_values.Keys.Union(m_rules.Keys).Select(key => (key, Feature(key)))))]);

    /// <summary>Changes with the definitions, so that the game never goes on with those of its last release. It must fit a float: 24 bits.</summary>
    uint Version => BinaryPrimitives.ReadUInt32BigEndian(SHA256.HashData(Encoding.UTF8.GetBytes(Features))) >> 8;

    string Feature(string key) => Join([("defaultValue", m_values.GetValueOrDefault(key, "null")), ("rules", m_rules.GetValueOrDefault(key, "[]"))]);

    static string Join(IEnumerable<(string Name, string Json)> members) => $"{{{string.Join(',', members.Select(member => $"\"{member.Name}\":{member.Json}"))}}}";

    static SortedDictionary<string, string> Read(string folder, IReadOnlyCollection<string>? keys)
    {
        var (files, path) = (new SortedDictionary<string, string>(StringComparer.Ordinal), $"server/{folder}/");
        foreach (var entry in AssetCatalog.Entries.Where(entry => entry.Kind == "server" && entry.File.StartsWith(path, StringComparison.Ordinal)))
        {
            var key = Path.GetFileNameWithoutExtension(entry.File);
            if (keys?.Contains(key) != false) files[key] = File.ReadAllText(entry.FilePath);
        }
        return files;
    }
}
