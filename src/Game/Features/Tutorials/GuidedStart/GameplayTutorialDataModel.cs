using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The two levels of the guided start that the campaign doesn't count.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class GameplayTutorialStorage
{
    [MemoryPackOrder(0)] public bool IsSpecialLevelShown { get; set; }

    /// <summary>The guided start never comes again.</summary>
    [MemoryPackOrder(1)] public bool IsTutorialFinishShown { get; set; }
}

[StoredAs("Zarnock.Tutorials.GameplayTutorialDataModel")]
public sealed class GameplayTutorialDataModel : BinaryDataModel<GameplayTutorialStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The level comes again, in another language.</summary>
    public bool IsLevelRestart { get; set; }

    /// <summary>The level on the screen is not reported as one.</summary>
    public bool IsSpecialLevel { get; set; }
}
