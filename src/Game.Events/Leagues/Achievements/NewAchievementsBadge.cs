/*
 * Shows the count of new achievements in a disc that is hidden while there are none. Create builds
 * the disc and its text, and Refresh fills them from the provider when the badge is enabled and
 * again at each AchievementsHasViewedSignal. The subscription lasts only while the badge is
 * enabled.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>On the corner of a button that leads to the list: how many achievements are new.</summary>
public sealed class NewAchievementsBadge : UiComponent
{
    [Wired] internal Node m_disc = null!;
    [Wired] internal Glyphora m_counterText = null!;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] AchievementsProvider Provider { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public static NewAchievementsBadge Create()
    {
        var badge = new NewAchievementsBadge();
        badge.m_disc = Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round, Kit.Text("", 28, out badge.m_counterText, FontWeight.Bold, Color.White));
        badge.m_disc.ActiveSelf = false;
        _ = new Node("News", rect: UiRect.Box(46, 46, 12, 12, Anchor.TopRight)) { badge, badge.m_disc };
        return badge;
    }

    protected override void OnEnabled()
    {
        Signals.Listen<AchievementsHasViewedSignal>(m_subscriptions, Refresh);
        Refresh();
    }

    /// <summary>
    /// Clear leaves the container usable for the next OnEnabled, which a disposed one would not be.
    /// </summary>
    protected override void OnDisabled() => m_subscriptions.Clear();

    void Refresh()
    {
        m_disc.ActiveSelf = Provider.HasNewAchievements;
        m_counterText.SetText($"{Provider.GetNewAchievementsCount()}");
    }
}
