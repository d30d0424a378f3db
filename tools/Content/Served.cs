using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Game.Save;

namespace Zarnock.Tools.Content;

/// <summary>What bakers put on the content server.</summary>
static class Served
{
    /// <summary>Until there are sayings in a language, its players get the English ones.</summary>
    public static IEnumerable<SystemLanguage> Languages => Enum.GetValues<SystemLanguage>().Where(language => language != SystemLanguage.Unknown);

    public static Baked File(string path, byte[] content) => new(new() { Address = $"server/{path}", Kind = "server", File = $"server/{path}" }, content);

    public static Baked File(string path, string content) => File(path, Encoding.UTF8.GetBytes(content));

    /// <summary>For a name that changes with its content, so that the game doesn't go on with what it fetched before.</summary>
    public static string Hash(byte[] content) => Sha256.HexOf(content)[..8];

    public static string Hash(string content) => Sha256.HexOf(content)[..8];

    /// <summary>Another source, by its path from the folder of all content.</summary>
    public static string Source(string beside, string path) => Path.GetFullPath(Path.Combine(beside, "../..", path));

    /// <summary>The settings from which the key of level files is made.</summary>
    public static string KeySource(string beside) => Source(beside, $"settings/{nameof(VelkConfigContainer)}.json");

    public static string Scramble(string json, string beside) =>
        VelkLiteProcessor.EncryptCompress(json, VelkLiteProcessor.GetKey(SettingsBaker.Read<VelkConfigContainer>(KeySource(beside))));
}
