using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Rewards;

/// <summary>Something that the player gets. Many may hold the same one, so nobody changes it.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RewardData
{
    internal const int MostAtOnce = 10_000;

    int m_value;

    [MemoryPackOrder(0)] public RewardType RewardType { get; init; }
    /// <summary>What it means depends on the kind.</summary>
    [MemoryPackOrder(1)] public string RewardId { get; init => field = value ?? ""; } = "";
    /// <summary>How much of it. Nobody loses by a gift, and nobody gets more than can be counted.</summary>
    [MemoryPackOrder(2)] public int Value { get => m_value; init => m_value = Math.Clamp(value, 0, MostAtOnce); }

    /// <summary>Many gifts together, which may be more than one can be.</summary>
    internal static RewardData Together(RewardType type, string id, int value) => new() { RewardType = type, RewardId = id, m_value = value };

    /// <summary>What the id tells as JSON. Null if it is no such thing.</summary>
    public T? ReadPayload<T>() where T : class
    {
        try
        {
            return PaletteJson.Read<T>(RewardId ?? "");
        }
        catch (JsonException e)
        {
            Log.Warning($"A reward of the kind {RewardType} can't be read: {e.Message}");
            return null;
        }
    }

    public override string ToString() => $"Type: {RewardType}, RewardId: {RewardId}, Value: {Value}";
}

/// <summary>The rewards of one kind that the player is to get now, as the screen shows them.</summary>
public readonly record struct RewardApplyData(IReadOnlyList<BaseRewardItemWidget> ItemWidgetsList);
