using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>The chest whose goal follows the player.</summary>
[Unfinished("there are no chests yet; nothing is saved")]
public sealed class AdaptiveChestStorageModel
{
    public AdaptiveChestActivityData ActivityData { get; } = new();
}

public sealed class AdaptiveChestActivityData
{
    /// <summary>Names the present run of the event.</summary>
    public string StartId { get; set; } = "";
}
