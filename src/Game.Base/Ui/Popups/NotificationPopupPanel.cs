using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui.Popups;

public class NotificationPopupPanelData : UIPanelData
{
    public string Message { get; set; } = "";
    public float LifeTime { get; } = GameSettings.Get<CoreUIConfig>().NotificationLifeTimeSeconds;
}

/// <summary>A screen whose title stands where notices come: over it they come higher.</summary>
public interface ILowTitle;

/// <summary>A short notice that goes by itself. Another one in the meantime takes its place, and its time.</summary>
public class NotificationPopupPanel : UIMessageBoard<NotificationPopupPanelData>
{
    [Wired] internal Glyphora m_message = null!;
    [Wired] internal UiRect m_place = null!;

    double m_end;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        // Below the counters of the menu, if nothing is to be read there.
        m_place.AnchoredPosition = new(0, UIManager.TryGetPanel<ILowTitle>() is null ? -170 : -50);
        Begin();
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        Begin();
    }

    protected override void OnUpdate()
    {
        if (State == PanelState.Show && GameHost.Current.Time.Now >= m_end) InvokeHidePanel();
    }

    void Begin()
    {
        m_message.SetText(Data?.Message ?? "");
        m_end = GameHost.Current.Time.Now + (Data?.LifeTime ?? 0);
    }
}

sealed class NotificationPopupPanelTemplate : Template<NotificationPopupPanel>
{
    protected override Node Build(NotificationPopupPanel panel)
    {
        panel.m_layerOrder = Kit.NoticeOrder;
        var message = Kit.Message(out panel.m_message, size: 42);
        (panel.m_message.Color, panel.m_message.Padding) = (Kit.CardColor, default);
        var (rect, group) = (UiRect.Box(900, 100, anchor: Anchor.Top), new CanvasGroup { BlocksRaycasts = false });
        var card = new Node("Notice", rect: rect)
        {
            group,
            new Shape { Color = Kit.Ink, Corners = 44, Shadow = new(Kit.Ink.WithAlpha(0.25f), new(0, -10), 40) },
            new ColumnLayout { Padding = new(50, 36, 50, 36), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            message,
        };
        return new Node("NotificationPopupPanel", rect: UiRect.Fill()) { panel, new Node("Place", rect: panel.m_place = UiRect.Row(0)) { card } }.Animate(panel,
            new CustomUIPanelCombinedAnimation(
                new CustomUIAlphaAnimation(group, Kit.Fade(1), Kit.Fade(0)),
                new CustomUIAnchoredPositionAnimation(rect, Kit.Slide(0, 0), Kit.Slide(0, 170, TweenEase.InQuad))));
    }
}
