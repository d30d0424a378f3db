using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play;

/// <summary>The place of the board on a level's screen: below the counters, above the keyboard.</summary>
public sealed class FieldTemplate : Template<FieldController>
{
    /// <summary>The board ends above the buttons over the keyboard, so that none lies on a number.</summary>
    internal const float ButtonsHeight = 200;

    const float HeaderHeight = 230, BoardWidth = 1030;

    /// <summary>Rows fade where a long board goes on.</summary>
    const int Softness = 20;

    protected override Node Build(FieldController field) => Of(field);

    /// <summary>The same around a board with rules of its own.</summary>
    internal static Node Of(BaseFieldController field)
    {
        field.m_layoutGroup = new VerticalManualLayoutGroup
        {
            HorizontalSizing = ManualSizingMode.Fixed, VerticalSizing = ManualSizingMode.FitContent, Padding = new(Top: 24, Bottom: Softness + 24),
        };
        var content = new Node("Content", rect: UiRect.Box(BoardWidth, 100, anchor: Anchor.Top)) { field.m_layoutGroup, WordCurtainFlyAnimationWidget.Create() };
        var viewPort = new Node("View", rect: UiRect.Fill()) { new TouchArea(), new RectMask { Softness = new(0, Softness) }, content };
        field.m_scrollRect = new ScrollRect { Content = content.Rect, Viewport = viewPort.Rect! };
        var scroll = new Node("Scroll", rect: UiRect.Fill(bottom: ButtonsHeight, top: HeaderHeight))
        {
            field.m_scrollRect, new ScrollHold { m_scrollRect = field.m_scrollRect }, viewPort, ScrollBar(field.m_scrollRect), GoesOn(field), CipherSheetGameplayWidget.Create(),
        };
        field.m_scrollRoot = scroll.Rect!;
        field.m_viewPort = field.m_visibleBounds = viewPort.Rect!;
        field.m_fieldBounds = content.Rect!;
        return new Node("Field", rect: UiRect.Fill())
        {
            field,
            (field.m_canvasGroup = new CanvasGroup()),
            (field.m_inLevelInterstitialShowController = new()),
            scroll,
        };
    }

    /// <summary>Between the buttons over the keyboard.</summary>
    static Node GoesOn(BaseFieldController field)
    {
        var arrow = Kit.Icon("chevron-right", UiRect.Box(60, 60, 0, -64, Anchor.Bottom, Anchor.Center), Kit.SoftInk);
        arrow.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);
        arrow.Add(new MoreRowsSign(field.m_scrollRect, field.m_layoutGroup));
        return arrow;
    }

    /// <summary>A thin line beside a board that is too long to be seen whole. It only tells; the board itself is dragged.</summary>
    static Node ScrollBar(ScrollRect scroll)
    {
        var handle = Kit.Box(UiRect.Fill(), Kit.Ink.WithAlpha(0.12f), Corners.Round);
        var bar = new Scrollbar { Transition = ControlTransition.None, IsInteractable = false, Direction = BarDirection.BottomToTop, Handle = handle.Rect };
        var rect = new UiRect { AnchorMin = Anchor.BottomRight, AnchorMax = Anchor.TopRight, SizeDelta = new(6, -100), AnchoredPosition = new(-20, 0) };
        var node = new Node("ScrollBar", active: false, rect: rect) { bar, handle };
        scroll.VerticalBar = bar;
        return node;
    }
}
