using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Levels;

/// <summary>A file of levels on this device. It can be fetched again, so that a write may fail, and what is of no use is deleted.</summary>
static class LevelFile
{
    /// <summary>The levels as JSON; empty when they can't be used. Such a file would stand in the way of a sound one for good.</summary>
    /// <param name="read">Throws a <see cref="JsonException"/> for levels that can't be played.</param>
    public static string Read(string path, Func<string, object> read, bool isScrambled = true)
    {
        var content = File.ReadAllText(path);
        try
        {
            var levels = isScrambled ? VelkLiteProcessor.DecryptCompress(content) : content.DecompressFromBase64();
            read(levels);
            return levels;
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            Report($"Decrypt level bundle at path {path} error {e.Message}");
            File.Delete(path);
            return "";
        }
    }

    /// <summary>Levels that can't be read are a mistake of those who made them.</summary>
    public static void Report(string message)
    {
        ProjectDebug.SendCrashlytics(message);
        Log.Error(message);
    }

    /// <summary>Says what went wrong; empty when nothing did.</summary>
    public static string Write(string path, string content)
    {
        try
        {
            // Half a file may still be unpacked, and would then stand in the way of the whole one for good.
            SafeFile.Write(path, Encoding.UTF8.GetBytes(content));
            return "";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }
}
