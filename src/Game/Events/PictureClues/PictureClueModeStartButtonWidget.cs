using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events;

/// <summary>The menu's way to the levels with pictures.</summary>
[Unfinished("there are no such levels yet: it stays hidden")]
public sealed class PictureClueModeStartButtonWidget : UiComponent
{
    public bool IsLoadingInProgress => false;
    public bool IsBundleLoaded => false;
    public bool IsReadyToShowTutorial => false;
}
