namespace Zarnock.Game.Ui.Panels;

/// <summary>What a panel is shown with. Each kind of panel has a class of its own.</summary>
public class UIPanelData;
