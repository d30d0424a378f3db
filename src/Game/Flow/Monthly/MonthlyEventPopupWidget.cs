using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>The menu's way to the levels of the month.</summary>
[Unfinished("there are no monthly levels yet: it stays hidden")]
public sealed class MonthlyEventPopupWidget : UiComponent
{
    public void Init() => Node.ActiveSelf = false;
    public void OnPanelHiding() { }
    public void DeInit() { }
}
