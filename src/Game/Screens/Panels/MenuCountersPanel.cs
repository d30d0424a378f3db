using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>What the player has, above all menus.</summary>
public sealed class MenuCountersPanel : UIPanelAnimated;
