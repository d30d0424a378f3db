namespace Zarnock.Game.Ui.Panels;

/// <summary>A panel has begun to show.</summary>
public sealed record ShowPanelSignal(AbstractUiPanel Panel);

/// <summary>A panel has begun to hide. What it subscribed to while it was shown has ended.</summary>
public sealed record HidePanelSignal(AbstractUiPanel Panel);

/// <summary>A panel is hidden and gone. The panel can still be read.</summary>
public sealed record StartHidePanelSignal(AbstractUiPanel Panel, HidePanelCommand Command);

/// <summary>The curtain between two screens has closed or opened.</summary>
public sealed record TransactPanelAnimCompeted;
