using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Tells whether a warning or an offer is due.</summary>
public abstract class LoseProgressPopupCondition
{
    public abstract bool CheckPopupCanShowed();
}

/// <summary>A warning. Whoever has something to lose binds one.</summary>
/// <param name="Panel">A <see cref="LoseProgressPopupPanel"/>.</param>
/// <param name="Priority">The highest comes first.</param>
public sealed record LoseProgressPopupResourcesData(Type Panel, int Priority, LoseProgressPopupCondition? Condition = null)
{
    public LoserProgressPopupDataCreator DataCreator { get; init; } = new();
}

/// <summary>Shows all warnings that are due, one after another.</summary>
public sealed class LoseProgressPopupProcessor(List<LoseProgressPopupResourcesData> resources, UIManager uiManager) : ILoseProgressPopupProcessor
{
    public bool HasWarning => Due.Any();

    IEnumerable<LoseProgressPopupResourcesData> Due => resources.Where(static warning => warning.Condition?.CheckPopupCanShowed() != false);

    public bool TryShowLoseProgressPopup(BaseEndgameController endgameController, bool isRestart)
    {
        var due = new Queue<LoseProgressPopupResourcesData>(Due.OrderByDescending(static warning => warning.Priority));
        if (due.Count == 0) return false;
        ShowNext();
        return true;

        void ShowNext()
        {
            var warning = due.Dequeue();
            uiManager.ShowPanel(warning.Panel, warning.DataCreator.CreatePanelData(endgameController, isRestart, due.Count > 0, ShowNext));
        }
    }
}
