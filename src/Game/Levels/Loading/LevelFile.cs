using System.Text;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Levels;

/// <summary>A file of levels on this device. It can be fetched again, so that a write may fail.</summary>
static class LevelFile
{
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
