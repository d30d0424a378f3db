namespace Halvane;

/// <summary>The folder that a document's path starts from.</summary>
public enum DocumentPathRoot
{
    Absolute, PackagedAssets, PersistentData, Data, TemporaryCache,
}
