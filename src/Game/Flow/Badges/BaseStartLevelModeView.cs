using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>A badge at a start button that tells what kind of level waits behind it.</summary>
public abstract class BaseStartLevelModeView : UIWidget
{
    public virtual void Show(BaseLevelData levelData)
    {
        if (!IsInitialized) Initialize();
        Node.ActiveSelf = true;
    }

    public virtual void Hide()
    {
        Dispose();
        Node.ActiveSelf = false;
    }
}
