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

    double m_end;

    /// <summary>Below the counters of the menu, if nothing is to be read there.</summary>
    internal float Place { get; private set; }

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        Place = UIManager.TryGetPanel<ILowTitle>() is null ? -170 : -50;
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
    static readonly UIAnimation s_animation = new UITweenAnimation(
        static node => Slide(node, from: 200, to: 0, alpha: 1, TweenEase.OutCubic),
        static node => Slide(node, from: null, to: 120, alpha: 0, TweenEase.InQuad));

    protected override Node Build(NotificationPopupPanel panel)
    {
        panel.m_layerOrder = Kit.NoticeOrder;
        var message = Kit.Message(out panel.m_message, size: 42);
        (panel.m_message.Color, panel.m_message.Padding) = (Kit.CardColor, default);
        var card = new Node("Notice", rect: UiRect.Box(900, 100, anchor: Anchor.Top))
        {
            new CanvasGroup { BlocksRaycasts = false },
            new Shape { Color = Kit.Ink, Corners = 44, Shadow = new(Kit.Ink.WithAlpha(0.25f), new(0, -10), 40) },
            new ColumnLayout { Padding = new(50, 36, 50, 36), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            message,
        };
        return new Node("NotificationPopupPanel", rect: UiRect.Fill()) { panel, card }.Animate(panel, s_animation);
    }

    static Sequence Slide(Node node, float? from, float to, float alpha, TweenEase ease)
    {
        var (notice, place) = (node.FindName("Notice")!, node.GetComponent<NotificationPopupPanel>()!.Place);
        if (from is { } start)
        {
            notice.Rect!.AnchoredPosition = new(0, place + start);
            notice.GetComponent<CanvasGroup>()!.Alpha = 0;
        }
        return new Sequence().Join(notice.Rect!.MoveYTo(place + to, Kit.ArriveTime).SetEase(ease)).Join(notice.GetComponent<CanvasGroup>()!.FadeTo(alpha, Kit.ArriveTime));
    }
}
