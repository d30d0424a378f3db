using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>A total slides in, grows as the points land, and slides out.</summary>
public sealed class CurrencyRewardPanel : UiPanelAnimated<CurrencyRewardPanelData>
{
    /// <summary>By the names of their currencies.</summary>
    internal Dictionary<string, CurrencyRewardWidget> m_widgets = [];

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        if (Data is not { } given) return;
        if (!m_widgets.TryGetValue(given.Reward.RewardId, out var widget))
        {
            given.EventCompleted?.Invoke();
            return;
        }
        widget.Node.ActiveSelf = true;
        widget.SetFlyItemsStartPosition(given.RewardSpawnPosition);
        widget.SetRewardInfo(given.LastCounterValue, given.Reward.Value, given.ShowRewardAddValue);
        widget.PlayShowAnimation(() => widget.PlayHideAnimation(given.EventCompleted));
    }
}
