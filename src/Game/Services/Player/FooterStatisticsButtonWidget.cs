using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public sealed class FooterStatisticsButtonWidget : FooterButtonWidget
{
    [Inject] UIManager UIManager { get; set; } = null!;

    /// <param name="buttons">Those that the menu shows and hides.</param>
    public static Node Create(UiRect rect, List<UIButtonWidget> buttons)
    {
        var node = Kit.IconButton("chart", rect, out _).With<FooterStatisticsButtonWidget>(out var widget);
        widget.m_root = node;
        node.Add(new Node("Parts", rect: UiRect.Fill()) { new ScreenParts(ScreenPlace.StatisticsButton) });
        buttons.Add(widget);
        return node;
    }

    protected override bool IsLocked() => false;

    protected override void Button_OnClick()
    {
        base.Button_OnClick();
        UIManager.ShowPanel<StatisticsPanel>();
    }
}
