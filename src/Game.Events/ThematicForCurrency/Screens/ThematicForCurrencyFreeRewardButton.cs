using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>What the gift holds when it is ready, and otherwise how long that takes.</summary>
public sealed class ThematicForCurrencyFreeRewardButton : UIAnimatedButtonWidget
{
    [Wired] internal Node m_claimRoot = null!, m_waitingRoot = null!;
    [Wired] internal Glyphora m_timerTextSource = null!, m_rewardTextSource = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    public RewardWidget RewardWidget => m_rewardWidget;

    public void SetClaimActivity(bool isReady) => (m_claimRoot.ActiveSelf, m_waitingRoot.ActiveSelf) = (isReady, !isReady);

    public void SetTimerText(TimeSpan timeLeft) => m_timerTextSource.SetTimerText(TimeConverterUtil.ConvertToTimer(timeLeft, hoursFormat: "hh"));

    public void SetRewardText(int count) => m_rewardTextSource.SetText($"+{count}");
}
