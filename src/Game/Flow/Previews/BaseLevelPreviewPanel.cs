using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <param name="onComplete">Called when the next presentation may come.</param>
public class BaseLevelPreviewPanelData(ELevelPreviewTrigger showTrigger, BaseLevelData levelData, Action? onComplete) : UIPanelData
{
    public ELevelPreviewTrigger ShowTrigger => showTrigger;
    public BaseLevelData LevelData => levelData;
    public Action? OnComplete => onComplete;
}

/// <summary>A panel that presents what is special about a level.</summary>
public abstract class BaseLevelPreviewPanel : UiPanelAnimated<BaseLevelPreviewPanelData>, ILevelPresentation;
