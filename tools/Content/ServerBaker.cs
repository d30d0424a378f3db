using System.Text.Json;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>Files that the local services give out under their own paths, as a server on the web would.</summary>
sealed class ServerBaker() : Baker("server", "*")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        var path = file[(file.Replace('\\', '/').LastIndexOf("/server/", StringComparison.Ordinal) + 1)..].Replace('\\', '/');
        return new Job(path, [file], () => [new(new AssetEntry { Address = path, Kind = "server", File = path }, Read(file, path))]);
    });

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
