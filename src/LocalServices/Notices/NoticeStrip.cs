using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.LocalServices;

sealed class NoticeStripData(string shop, BannerPosition position) : UIPanelData
{
    public string Shop => shop;
    public BannerPosition Position => position;
}

/// <summary>In place of a banner: a shop's name on the edge of the screen, where no screen has anything of its own. It slides over that edge.</summary>
sealed class NoticeStrip : UiPanelAnimated<NoticeStripData>
{
    [Wired] internal UiRect m_strip = null!;
    [Wired] internal Glyphora m_text = null!;

    /// <summary>Its place, also while it is on its way there.</summary>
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
        m_text.Node.Add(new TermText(m_text, $"notice.{Data!.Shop}"));
        var (edge, outside) = Data.Position == BannerPosition.Top ? (Anchor.Top, Anchor.Bottom) : (Anchor.Bottom, Anchor.Top);
        Rect.AnchorMin = Rect.AnchorMax = Rect.Pivot = m_strip.AnchorMin = m_strip.AnchorMax = edge;
        m_panelAnimation = new UIPivotAnimation(By(edge), By(outside));

        static TweenPivotParameters By(Vector2 pivot) => new TweenPivotParameters { TargetPivot = pivot }.Lasting(Kit.ArriveTime, TweenEase.OutCubic);
    }
}
