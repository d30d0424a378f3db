using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Puts a copy of all saves aside when a version of the game starts for the first time, before it changes anything.</summary>
sealed class BackupWaiter : AbstractWaiter
{
    const string BackupDirName = "BackupVersion";

    public override int Order => -198;

    static string BackupVersionDir => Path.Combine(Folders.Persistent, BackupDirName, Device.Current.AppVersion);

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (Directory.Exists(BackupVersionDir)) return true;
        var snapshot = SaveUtils.GetCurrentSnapshotString();
        await Background.Run(() => Copy(BackupVersionDir, snapshot), token);
        return true;
    }

    /// <summary>The folder gets its name when everything is in it: a copy that broke off is made anew the next time.</summary>
    static void Copy(string folder, string snapshot)
    {
        var unfinished = folder + SafeFile.TemporarySuffix;
        if (Directory.Exists(unfinished)) Directory.Delete(unfinished, recursive: true);
        PellorCoreUtils.CreateStringFile(snapshot, unfinished, "metafile.txt");
        foreach (var file in Directory.GetFiles(Folders.Persistent, $"*.{SaveFileStorage.SaveExtension}", PellorCoreUtils.WithoutLinks))
            File.Copy(file, Path.Combine(unfinished, Path.GetFileName(file)));
        if (Directory.Exists(SaveUtils.SaveDir)) PellorCoreUtils.CopyFolder(SaveUtils.SaveDir, Path.Combine(unfinished, Path.GetFileName(SaveUtils.SaveDir)), recursive: true);
        Directory.Move(unfinished, folder);
    }
}
