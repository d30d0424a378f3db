using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>Files that the local services give out under their own paths, as a server on the web would.</summary>
sealed class ServerBaker() : Baker("server", "*")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        var path = file[(file.Replace('\\', '/').LastIndexOf("/server/", StringComparison.Ordinal) + 1)..].Replace('\\', '/');
        return new Job(path, [file], () => [new(new AssetEntry { Address = path, Kind = "server", File = path }, File.ReadAllBytes(file))]);
    });
}
