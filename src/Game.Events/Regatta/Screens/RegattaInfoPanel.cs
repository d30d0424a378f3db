using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaInfoPanel : DailyTournamentInfoPanel
{
    [Inject] RegattaDataModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsInfoPanelShowed = true;
        Model.Save();
    }
}

sealed class RegattaInfoPanelTemplate()
    : EventRulesTemplate<RegattaInfoPanel>(("sailboat", "regatta.how_levels"), ("clock", "regatta.how_rivals"), ("gift", "regatta.how_prizes"))
{
    protected override Node[] Above(RegattaInfoPanel panel) => [RegattaKit.Picture()];
}
