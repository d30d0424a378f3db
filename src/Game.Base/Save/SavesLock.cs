using Zarnock.Engine.Assets;

namespace Zarnock.Game.Save;

/// <summary>Keeps a second game away from the saves: each holds them in its memory, and would write over what the other has saved.</summary>
public static class SavesLock
{
    public static string FilePath => Path.Combine(Folders.Persistent, "lock");

    /// <summary>
    /// False while another game has them. The system gives the lock up however a program ends. Where none can be made nothing can be saved
    /// either, and the game may run without it.
    /// </summary>
    public static bool TryTake(out IDisposable? taken)
    {
        taken = null;
        try
        {
            Directory.CreateDirectory(Folders.Persistent);
            taken = File.Open(FilePath, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A link to what is gone is there too, and nobody holds it.
            return e is not IOException or FileNotFoundException or DirectoryNotFoundException || !File.Exists(FilePath);
        }
    }
}
