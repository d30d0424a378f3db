using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The list of achievements.</summary>
public sealed class AchievementsPopup : StatisticsTab
{
    [Wired] internal Node m_content = null!, m_comingSoon = null!;

    [Inject] AchievementsProvider Provider { get; set; } = null!;
    [Inject] AchievementsDataModel Model { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public override string Title => "achievement.title";

    public static AchievementsPopup Create()
    {
        var popup = new AchievementsPopup
        {
            m_content = new("Cards", rect: UiRect.Fill()) { new ColumnLayout { Spacing = 40, Alignment = Anchor.Top } },
            m_comingSoon = Kit.Card(UiRect.Box(960, 460, anchor: Anchor.Top),
                Kit.Icon("trophy", UiRect.Box(150, 150, 0, -70, Anchor.Top), Kit.Line),
                Kit.Text("achievement.soon", 40, color: Kit.SoftInk, rect: UiRect.Fill(70, 40, 70, 240))),
        };
        _ = new Node("Achievements", active: false, rect: UiRect.Fill()) { popup, popup.m_content, popup.m_comingSoon };
        return popup;
    }

    /// <summary>Nothing is new any more.</summary>
    public override void ShowPopup()
    {
        if (!IsInitialized) Initialize();
        foreach (var finisher in Model.Data.ShowedAchievementFinishers) finisher.IsAchievementHasViewed = true;
        Model.Save();
        Signals.TryFire(new AchievementsHasViewedSignal());
    }

    protected override void InternalInitialization()
    {
        foreach (var config in Provider.GetAvailableAchievementConfigs())
            if (Provider.GetAchievementResourceParameters(config.AchievementType) is { } looks)
                Container.Instantiate(looks.Widget, m_content).Show(config, Model.GetProgressData(config.AchievementType), looks);
        m_comingSoon.ActiveSelf = m_content.Children.Count == 0;
    }
}
