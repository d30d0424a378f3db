using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The rules of the leagues.</summary>
public sealed class WeeklyTournamentInfoPanel : DailyTournamentInfoPanel
{
    [Inject] WeeklyTournamentModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.Data.IsInfoPanelHasShown;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsInfoPanelHasShown = true;
        Model.Save();
    }
}

sealed class WeeklyTournamentInfoPanelTemplate : Template<WeeklyTournamentInfoPanel>
{
    protected override Node Build(WeeklyTournamentInfoPanel panel) => ContestKit.InfoPopup(panel, "event.how", "event.got_it",
        EventKit.Rule(ContestKit.Picture("reward-medal", UiRect.Box(92, 92)), "weekly.rule_points", out _),
        EventKit.Rule("bolt", "weekly.rule_combo"),
        EventKit.Rule("arrow-up", "weekly.rule_leagues"));
}
