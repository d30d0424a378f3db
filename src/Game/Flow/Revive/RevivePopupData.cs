using Zarnock.Game.Levels;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public sealed class RevivePopupData(bool isRestartInclude, BaseLevelData levelData, FieldCounterController fieldCounterController, Action<RevivePopupAction>? eventReviveAction)
    : UIPanelData
{
    /// <summary>No popup follows: giving up begins the level anew.</summary>
    public bool IsRestartInclude => isRestartInclude;
    public BaseLevelData LevelData => levelData;
    public FieldCounterController FieldCounterController => fieldCounterController;
    public Action<RevivePopupAction>? EventReviveAction => eventReviveAction;

    /// <summary>What analytics call the popup.</summary>
    public string PopupId { get; init; } = "";
}
