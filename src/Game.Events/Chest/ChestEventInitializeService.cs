using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Chest;

public sealed class ChestEventRemoteConfig : RemoteConfig
{
    /// <summary>What chests hold. While it is empty, they hold what came with the game.</summary>
    [RemoteJSONFieldGrowthbook("chest_event_reward_data", typeof(List<ChestEventRewardData>))]
    public List<ChestEventRewardData> ChestEventRewardDataList = [];
}

public sealed class ChestEventRewardData
{
    [JsonProperty("id")] public string Id { get; set; } = "";
    [JsonProperty("use_in_cycle")] public bool UseInCycle { get; set; }
    [JsonProperty("rewards")] public List<RewardData> Rewards { get; set; } = [];
}

/// <summary>Fills the chests from the remote settings, once in each start of the game.</summary>
public sealed class ChestEventInitializeService(ChestEventRemoteConfig config, RewardEventConfig rewards, RewardEventController controller)
    : IEventConfigInitialization
{
    public void InitializeConfig()
    {
        if (config.ChestEventRewardDataList is { Count: > 0 } sets && rewards.GetRewardData(EventsConstants.EventsNames.Chest) is { } chest)
            chest.LevelsRewards = sets.ConvertAll(set => new RewardEventItemConfig { Id = set.Id, UseInCycle = set.UseInCycle, Rewards = set.Rewards });
    }

    /// <summary>With the chests of the settings, it would forget whose turn it is at every start.</summary>
    public void InitializeStorage() => controller.CheckStorageRewardsList(EventsConstants.EventsNames.Chest);
}
