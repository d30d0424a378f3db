using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

public sealed class BaseWinPanelPanelData(SolvedLevel level) : UIPanelData
{
    public SolvedLevel Level => level;
}
