namespace Halvane;

/// <summary>Who draws the menu of one selectable on a phone.</summary>
public enum TextMenuOverride { ProjectDefault, SystemMenu, FrameworkMenu }
