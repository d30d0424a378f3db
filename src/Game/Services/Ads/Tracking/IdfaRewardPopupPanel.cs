/*
 * Pays out the promise that the offer popup saved. ShowPanel takes the count from
 * IdfaProjectDataModel and fills the label and the reward row with it. Claim then reports, clears
 * and saves the promise, and closes the panel after the animation. The template builds the tree
 * and assigns the wired fields that both methods rely on.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>Hands over the hints that were promised.</summary>
public sealed class IdfaRewardPopupPanel : StackablePanel
{
    [Wired] internal UIButtonWidget m_claimButton = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Glyphora m_textRewardCount = null!;

    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] IdfaProjectDataModel Model { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_textRewardCount.SetText(Terms.Translate("N free hints", Model.Data.RewardCount));
        m_rewardWidget.SpawnRewards([new() { RewardType = RewardType.Hint, Value = Model.Data.RewardCount }]);
        m_rewardWidget.ShowAllRewards();
        Subscribe(m_claimButton.EventButtonClick, _ => Claim());
    }

    /// <summary>The promise ends in the moment in which it is kept.</summary>
    void Claim()
    {
        // One claim for each showing: the button stays off while the animation runs.
        m_claimButton.Interactable = false;
        var data = Model.Data;
        // Reads the source while it is still stored; the next statement sets it to None, for which
        // nothing is sent.
        Analytics.SendIdfaEvent(data.SourceShowIdfaType, "reward_granted");
        (data.RewardCount, data.SourceShowIdfaType, data.UserWentToSystemSettings) = (0, SourceShowIdfaType.None, false);
        data.TimestampLastReceivingAward = TimeExtensions.GetNowTimestamp();
        // The cleared promise is saved ahead of the animation, so the payout doesn't depend on the
        // animation reaching its end.
        Model.Save();
        m_rewardWidget.PlayRewardAnimation(() => OnClosePanel(EStackablePanelCloseAction.Close));
    }
}

sealed class IdfaRewardPopupPanelTemplate : Template<IdfaRewardPopupPanel>
{
    protected override Node Build(IdfaRewardPopupPanel panel) => Kit.BadgePopup(panel, Kit.Badge("gift", Kit.Plum),
        Kit.Text("", 64, out panel.m_textRewardCount, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
        RewardTemplates.Row(UiRect.Box(100, 220), out panel.m_rewardWidget),
        Kit.MainButton("shop.take", out _).With(out panel.m_claimButton).PressedByBackKey());
}
