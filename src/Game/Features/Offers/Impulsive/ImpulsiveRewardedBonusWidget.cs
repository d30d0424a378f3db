/*
 * Runs the button of one offer from its arrival to its removal. Offer dresses the button and
 * starts the clock once the pop-in ends. OnUpdate then copies the time left to the bar, and takes
 * the button away when the core has marked the offer as over. A click stops the clock, shows a
 * video and, if that was watched, claims the offer from the core before any reward is given here.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>The button of one offer, with a bar for the time that it has left. It goes by itself, and asks nothing of a player who ignores it.</summary>
public sealed class ImpulsiveRewardedBonusWidget : UIButtonWidget
{
    [Wired] internal Image m_icon = null!;
    [Wired] internal Slider m_timeBar = null!;

    /// <summary>
    /// Null before Offer and again once the removal has begun; clicks and updates then do nothing.
    /// </summary>
    ImpulsiveRewardedBonus? m_bonus;

    [Inject] ImpulsiveRewardedCore Core { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] RewardGiver Giver { get; set; } = null!;
    [Inject] BoosterActivation BoosterActivation { get; set; } = null!;
    [Inject] GameBoosterDataProvider Boosters { get; set; } = null!;

    public void Offer(ImpulsiveRewardedBonus bonus)
    {
        m_bonus = bonus;
        // Hints show their number, so a RewardCount of 3 reads "+3"; the other types show a
        // translated name.
        var (icon, title) = bonus.BonusType switch
        {
            EImpulsiveRewardedBonusType.Hints => ("reward-hint", $"+{bonus.BonusData.RewardCount}"),
            EImpulsiveRewardedBonusType.ExtraError => ("booster-mistakes", Terms.Translate("bonus.extra_error")),
            _ => ("booster-twins", Terms.Translate("booster.highlight")),
        };
        m_icon.Sprite = Resources.Load<Sprite>(icon);
        SetText(title);
        // Until the pop-in ends IsRunning is false, so the offer loses no time and takes no click.
        Node.DOScale(Kit.PopIn(), reset: true).OnComplete(() => bonus.IsRunning = true);
    }

    protected override void Button_OnClick()
    {
        // This also refuses a second click during a video, because ClaimForVideo has cleared
        // IsRunning.
        if (m_bonus is not { IsRunning: true } bonus) return;
        base.Button_OnClick();
        ClaimForVideo(bonus).Forget();
    }

    async Task ClaimForVideo(ImpulsiveRewardedBonus bonus)
    {
        // The clock stops before the wait, or the offer could run out during its own video. If the
        // video doesn't count as watched, the offer goes on with the time it had.
        bonus.IsRunning = false;
        if (await AdsModule.RewardedAdsModule.Watch(ImpulsiveRewardedAnalytics.Placement)) ClaimReward(bonus);
        else bonus.IsRunning = true;
    }

    protected override void OnUpdate()
    {
        if (m_bonus is null) return;
        m_timeBar.Value = m_bonus.ShareLeft;
        if (!m_bonus.IsOver) return;
        // Cleared first, so the pop-out is started once and not again in the next frame.
        m_bonus = null;
        Tweens.Kill(Node);
        Node.DOScale(Kit.PopOut()).OnComplete(Node.Destroy);
    }

    /// <summary>
    /// The level may have ended during the video. Claim then returns false and nothing is given.
    /// </summary>
    void ClaimReward(ImpulsiveRewardedBonus bonus)
    {
        // The counter of mistakes, and the board, hear of their bonuses from the core.
        if (!Core.Claim(bonus)) return;
        if (bonus.BonusType == EImpulsiveRewardedBonusType.Hints)
            Giver.Give([new() { RewardType = RewardType.Hint, Value = bonus.BonusData.RewardCount }]);
        else if (bonus.BonusType == EImpulsiveRewardedBonusType.HighlightCells && Boosters.GetLevelBoosterConfig("highlight") is { } lines)
            BoosterActivation.ActivateBooster(lines, onActivated: null, onUsed: null).Forget();
    }
}
