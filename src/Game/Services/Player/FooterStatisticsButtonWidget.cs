using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>The way from the menu to what the player has done so far.</summary>
public sealed class FooterStatisticsButtonWidget : FooterButtonWidget
{
    [Inject] UIManager UIManager { get; set; } = null!;

    protected override bool IsLocked() => false;

    protected override void Button_OnClick()
    {
        base.Button_OnClick();
        UIManager.ShowPanel<StatisticsPanel>();
    }
}
