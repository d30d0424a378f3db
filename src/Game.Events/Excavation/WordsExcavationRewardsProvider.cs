using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Tells what the current run gives. Without one, that is nothing.</summary>
public sealed class WordsExcavationRewardsProvider(
    WordsExcavationRemoteDataProvider remoteData, LevelModeProvider levelModeProvider, RewardsProvider rewards, IWordsExcavationCurrencyProvider currency,
    EventsModuleDataProvider events) : IWinGain
{
    WordsExcavationEventData? Run => remoteData.GetCurrentEventData();

    public static RewardData Pickaxes(int count) => new() { RewardType = RewardType.WordsExcavationCurrency, Value = count };

    string IWinGain.Icon => "pickaxe";

    /// <summary>The pickaxes that the level being played earns. Once the time is up there is nothing left to dig.</summary>
    public RewardData? GetReward() => events.GetEventByCategory(EEventCategory.WordsExcavation)?.IsEventExpired() == false
        && Run?.LevelModeCurrency?.Find(entry => entry.LevelMode == levelModeProvider.GetCurrentLevelMode()) is { } earned
        ? Pickaxes(earned.CurrencyCount * events.WinMultiplier) : null;

    public void GiveBack(RewardData reward) => currency.TrySpendCurrency(reward.Value);

    public List<RewardData> GetRewardsForStage(int stageIndex) => Choose(Run?.StagesRewards?.Find(stage => stage.StageNumber == stageIndex + 1)?.Rewards);

    public List<RewardData> GetRewardsForOffer() => Choose(Run?.OfferRewards);

    public List<RewardData> GetRewardsForWin(bool withExtraHints)
    {
        var chosen = Choose(Run?.WinRewards);
        if (withExtraHints && Run is { } run) Merge(chosen, new() { RewardType = RewardType.Hint, Value = run.WinExtraHintsCount });
        return chosen;
    }

    List<RewardData> Choose(List<WordsExcavationRewardData>? slots)
    {
        List<RewardData> chosen = [];
        foreach (var slot in slots ?? [])
            if (rewards.GetFirstAvailableReward(slot.Rewards) is { } reward) Merge(chosen, reward);
        return chosen;
    }

    /// <summary>Equal rewards become one, in the place of the last.</summary>
    static void Merge(List<RewardData> chosen, RewardData reward)
    {
        var same = chosen.Find(other => other.RewardType == reward.RewardType && other.RewardId == reward.RewardId);
        if (same is not null) chosen.Remove(same);
        chosen.Add(new() { RewardType = reward.RewardType, RewardId = reward.RewardId, Value = reward.Value + (same?.Value ?? 0) });
    }
}

public sealed class WordsExcavationRewardApplyBehaviour(Container container, WordsExcavationLifetimeController lifetime)
    : BaseEventCurrencyRewardBehaviour<WordsExcavationRewardPresenter, WordsExcavationRewardPanel>(container, lifetime);

public sealed class WordsExcavationRewardPresenter(UIManager uiManager, ICountersContainer counters, WordsExcavationDataModel model)
    : BaseEventCurrencyRewardPresenter<WordsExcavationRewardPanel>(uiManager, counters, WordsExcavationConstants.Ids.CounterId)
{
    protected override int GetActualCounter(string rewardId) => model.SeenCount;

    protected override void ApplyAndSaveReward(string rewardId, int rewardsCount) => model.SetCurrencyCount(model.CurrencyCount + rewardsCount);
}

public sealed class WordsExcavationRewardPanel : BaseApplyRewardPanel;

sealed class WordsExcavationRewardPanelTemplate() : EventCurrencyRewardPanelTemplate<WordsExcavationRewardPanel>(RewardType.WordsExcavationCurrency);
