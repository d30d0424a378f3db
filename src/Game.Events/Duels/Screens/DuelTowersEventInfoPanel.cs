using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Duels;

/// <summary>The rules of the duels, which appear one after another the first time.</summary>
public sealed class DuelTowersEventInfoPanel : DailyTournamentInfoPanel
{
    [Inject] DuelTowersStorageModel Storage { get; set; } = null!;

    protected override bool IsPanelShown() => Storage.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Storage.Data.IsInfoPanelShowed = true;
        Storage.Save();
    }
}

sealed class DuelTowersEventInfoPanelTemplate() : EventRulesTemplate<DuelTowersEventInfoPanel>(
    ("quill", "duel.rule_race"), ("star", "duel.rule_points"), ("gift", "duel.rule_climb"));
