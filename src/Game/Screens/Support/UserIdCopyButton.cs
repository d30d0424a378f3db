using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Screens;

/// <summary>Shows the id by which the support desk knows this device, and copies it.</summary>
public sealed class UserIdCopyButton : Component
{
    [Wired] internal Button m_button = null!;
    [Wired] internal Glyphora m_text = null!;

    [Inject] UIManager UIManager { get; set; } = null!;

    public static Node Create()
    {
        var widget = new UserIdCopyButton { m_button = new() { Transition = ControlTransition.None } };
        return new Node("UserId", rect: UiRect.Box(100, 64))
        {
            widget, new TouchArea(), widget.m_button,
            Kit.Text("", 28, out widget.m_text, color: Kit.SoftInk, rect: UiRect.Fill(left: 30, right: 80)).OneLine(),
            Kit.Icon("copy", UiRect.Box(36, 36, -60, anchor: Anchor.Right), Kit.SoftInk),
        }.Lit(Corners.Round);
    }

    protected override void OnAwake()
    {
        m_text.SetText(Terms.Translate("support.player", Device.Current.Id));
        m_button.Clicked += Button_OnClick;
    }

    void Button_OnClick()
    {
        GameHost.Current.Platform.Clipboard.Text = Device.Current.Id;
        UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("common.copied") });
    }
}
