using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.LocalServices;

sealed class NoticeStripData(string shop, BannerPosition position) : UIPanelData
{
    public string Shop => shop;
    public BannerPosition Position => position;
}

/// <summary>In place of a banner: a shop's name on the edge of the screen, where no screen has anything of its own.</summary>
sealed class NoticeStrip : UiPanelAnimated<NoticeStripData>
{
    [Wired] internal Glyphora m_text = null!;

    public Rect ScreenRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            Rect.GetWorldCorners(corners);
            var (min, max) = (UiScreen.ToScreen(corners[0]), UiScreen.ToScreen(corners[2]));
            return new(min, max - min);
        }
    }

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_text.SetText(Terms.Translate($"notice.{Data!.Shop}"));
        Rect.AnchorMin = Rect.AnchorMax = Rect.Pivot = Data.Position == BannerPosition.Top ? Anchor.Top : Anchor.Bottom;
    }
}

sealed class NoticeStripTemplate : Template<NoticeStrip>
{
    protected override Node Build(NoticeStrip panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.PopupOrder - 1, new UIAnimationAlpha(Kit.ArriveTime));
        return new("NoticeStrip", rect: UiRect.Box(1080, 52))
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Track, RaycastTarget = false },
            Kit.Text("", 30, out panel.m_text, FontWeight.SemiBold, Kit.Ink),
        };
    }
}
