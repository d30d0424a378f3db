using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

/// <summary>Which locks of cells the player has been shown.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class GameStorage
{
    [MemoryPackOrder(0)] public bool IsOnceBlockerTutorialCompleted { get; set; }
    [MemoryPackOrder(1)] public bool IsTwiceBlockerTutorialCompleted { get; set; }
}

[StoredAs("Project.CustomMeta.GameStorageModel")]
public sealed class GameStorageModel : BinaryDataModel<GameStorage>, IAutoBindDataModel, IAutoLoadDataModel, ITutorial
{
    /// <summary>Both count as shown. It doesn't save.</summary>
    public void CompleteTutorial() => Data.IsOnceBlockerTutorialCompleted = Data.IsTwiceBlockerTutorialCompleted = true;
}

/// <summary>Features that keep their settings for a while are to read them anew.</summary>
public sealed record UpdateCachedSettingsSignal;

/// <summary>Keeps the settings with which something began, and can tell them.</summary>
public interface ICachedSettingsLogger
{
    void LogCachedSettings();
}
