namespace Zarnock.Game.Levels;

/// <summary>Tells where the bundles of a level mode lie, on the server and on this device.</summary>
public interface ILevelLoaderPathCreator
{
    string GetRemotePath(string fileName);
    string GetLocalPath(string fileName);
    string GetMetaFilePath(bool isLocal);

    /// <summary>How reports call the bundle.</summary>
    string GetAnalyticsFileName(string bundleId);
}
