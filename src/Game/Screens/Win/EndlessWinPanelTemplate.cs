namespace Zarnock.Game.Screens;

sealed class EndlessWinPanelTemplate : CurrencyWinPanelTemplate<EndlessWinPanel>;
