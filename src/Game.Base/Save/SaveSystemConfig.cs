namespace Zarnock.Game.Save;

public sealed class SaveSystemConfig
{
    /// <summary>Whether records of an older storage are taken over. Otherwise it stays in use.</summary>
    public bool EnableStorageMigrations = true;

    /// <summary>Seconds between two write-outs of what was saved.</summary>
    public float AutoSaveInterval = 30;
}
