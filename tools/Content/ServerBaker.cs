using System.Reflection;
using System.Text.Json;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Tools.Content;

/// <summary>Files that the local services give out under their own paths, as a server on the web would.</summary>
sealed class ServerBaker() : Baker("server", "*")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        var path = file[(file.Replace('\\', '/').LastIndexOf("/server/", StringComparison.Ordinal) + 1)..].Replace('\\', '/');
        return new Job(path, [file], () => [new(new AssetEntry { Address = path, Kind = "server", File = path }, Read(file, path))]);
    });

    /// <summary>A rule for a key that no setting takes from the flags would do nothing, and say nothing.</summary>
    public override void Check(IReadOnlyList<string> files)
    {
        string[] assemblies = ["Game.Base", "Game", "Game.Events"];
        HashSet<string>? flags = null;
        foreach (var file in files)
        {
            if (Path.GetFileName(Path.GetDirectoryName(file)) != "rules") continue;
            flags ??= [.. assemblies.Select(Assembly.Load).SelectMany(assembly => assembly.GetTypes()).SelectMany(FlagsOf)];
            var key = Path.GetFileNameWithoutExtension(file);
            // The last part may be the name of one of several settings.
            if (!flags.Contains(key) && !flags.Any(flag => flag.EndsWith('_') && key.StartsWith(flag, StringComparison.Ordinal)))
                throw new ContentMistake(file, 1, $"No setting listens to the feature flag \"{key}\".");
        }
    }

    static IEnumerable<string> FlagsOf(Type type) =>
        from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        let marker = field.GetCustomAttribute<RemoteField>()
        where marker is IGrowthbookRemoteField
        select typeof(IAttributeSuffix).IsAssignableFrom(type) ? $"{marker.Name}_" : marker.Name;

    /// <summary>Remote values and their rules are put together as they are, so each must be one sound value. Their comments stay here.</summary>
    static byte[] Read(string file, string path)
    {
        var bytes = File.ReadAllBytes(file);
        if (path.Split('/') is not [_, "remote" or "rules", _]) return bytes;
        try
        {
            using var value = JsonDocument.Parse(bytes, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            return JsonSerializer.SerializeToUtf8Bytes(value);
        }
        catch (JsonException e)
        {
            throw new ContentMistake(file, (int)e.LineNumber.GetValueOrDefault() + 1, e.Message);
        }
    }
}
