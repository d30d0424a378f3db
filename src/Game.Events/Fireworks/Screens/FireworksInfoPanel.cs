using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksInfoPanel : DailyTournamentInfoPanel
{
    [Inject] FireworksDataModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.Data.IsTutorialHasShown;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsTutorialHasShown = true;
        Model.Save();
    }
}

sealed class FireworksInfoPanelTemplate()
    : EventRulesTemplate<FireworksInfoPanel>(("check", "fireworks.how_fill"), ("rocket", "fireworks.how_letters"), ("heart", "fireworks.how_lose"));
