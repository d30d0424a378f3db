using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Screens;

/// <summary>The <see cref="IWinGain"/> of a level among what a result shows.</summary>
public sealed class ResultGainItemWidget : BaseResultCurrencyItemWidget
{
    [Wired] internal Image m_icon = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    RewardData? m_reward;

    [Inject(Optional = true)] IWinGain? Gain { get; set; }
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] GetItemAnalyticsService Analytics { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;

    public override bool IsActive() => m_reward is not null;
    public override int GetMultiplier() => m_isMultiplier ? Events.ExtraEventCurrencyMultiplier : 1;
    public override int GetCurrentCount() => (m_reward?.Value ?? 0) * GetMultiplier();

    public override void Initialize(BaseLevelData levelData, int attemptsCount)
    {
        base.Initialize(levelData, attemptsCount);
        m_reward = Gain?.GetReward();
        Node.ActiveSelf = IsActive();
        if (m_reward is null) return;
        UpdateCurrentCount();
        m_icon.Sprite = Resources.Load<Sprite>(Gain!.Icon);
    }

    public override void ShowWidget()
    {
        if (IsActive()) base.ShowWidget();
    }

    public override void PlayClaimAnimation(Action endCallback) => Claim(m_reward!, endCallback).Forget();

    async Task Claim(RewardData reward, Action endCallback)
    {
        try
        {
            // The widget gives the whole of it anew.
            Gain!.GiveBack(reward);
            var claimed = new RewardData { RewardType = reward.RewardType, RewardId = reward.RewardId, Value = GetCurrentCount() };
            Analytics.SendGetItemAnalyticsEvent(claimed, "reward", AnalyticsProvider.GetLevelModeParameter(LevelModeProvider.GetCurrentLevelMode()));
            m_rewardWidget.SpawnRewards([claimed]);
            await m_rewardWidget.PlayRewardAnimation();
        }
        finally
        {
            endCallback();
        }
    }
}
