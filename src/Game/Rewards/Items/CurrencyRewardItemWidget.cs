using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;

namespace Zarnock.Game.Rewards;

/// <summary>A picture and how many there are of it; for what is not counted, its name.</summary>
public class CurrencyRewardItemWidget : BaseRewardItemWidget
{
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Glyphora m_countText = null!;
    /// <summary>Offers show their rewards without one.</summary>
    internal Graphic? m_cardSource;
    /// <summary>A term, or the text itself, with a place for the amount.</summary>
    internal string m_rewardFormat = "+{0}";

    Sprite? m_defaultIcon;

    public override Node Tag => m_iconImage.Node;

    public override void Initialize(RewardData reward)
    {
        base.Initialize(reward);
        m_defaultIcon ??= m_iconImage.Sprite;
        m_iconImage.Sprite = FindIcon(reward.RewardId) ?? m_defaultIcon;
        m_countText.SetText(Terms.Translate(m_rewardFormat, reward.Value));
        SetActiveCounter(true);
    }

    public void SetActiveCounter(bool isActive) => m_countText.Node.ActiveSelf = isActive;

    /// <summary>For kinds of which there are several. Null leaves the picture of the kind.</summary>
    protected virtual Sprite? FindIcon(string rewardId) => null;
}

/// <summary>The currency of an event, in the event's own picture.</summary>
public sealed class RegularCurrencyRewardItemWidget : CurrencyRewardItemWidget
{
    [Inject] EventVisualController VisualController { get; set; } = null!;

    protected override Sprite? FindIcon(string rewardId) => VisualController.GetVisualConfig(rewardId)?.CurrencyIcon;
}

public sealed class TournamentRewardItemWidget : CurrencyRewardItemWidget
{
    public static string IconOf(string tournament) => tournament == EventsConstants.EventsNames.WeeklyTournament ? "reward-medal" : "reward-cup";

    protected override Sprite? FindIcon(string rewardId) => Resources.Load<Sprite>(IconOf(rewardId));
}
