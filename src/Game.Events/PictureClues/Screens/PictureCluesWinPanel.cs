using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>As in the campaign, with the currency of events; but it is no level of the campaign.</summary>
public sealed class PictureCluesWinPanel : EndlessWinPanel
{
    public override ELevelMode LevelMode => ELevelMode.PictureClues;

    protected override void HideGamePanel() => UIManager.HidePanel<PictureCluesGamePanel>();
}

sealed class PictureCluesWinPanelTemplate : CurrencyWinPanelTemplate<PictureCluesWinPanel>;
