using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Save;

/// <summary>The saves as a whole.</summary>
[Unfinished("snapshots of all saves")]
public static class SaveUtils
{
    /// <summary>Where the binary records are.</summary>
    public static string SaveDir => Path.Combine(Folders.Persistent, "MemPack");
    public static string SaveDirBackup => Path.Combine(Folders.Persistent, "MemPackBackup");

    /// <summary>False while binary records must leave their files alone.</summary>
    public static bool StatusRecordingSavesToFile { get; private set; } = true;

    public static void SetStatusRecordingSavesToFile(bool status) => StatusRecordingSavesToFile = status;
}
