namespace Halvane;

/// <summary>Who draws the menu of a selection.</summary>
public enum TextMenuPresentation { SystemMenu, CanvasMenu }
