using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>What the event's screens have in common.</summary>
static class QuoteChoiceKit
{
    public const float ReelWidth = 290, ReelHeight = 380, SmallReelHeight = 84;

    /// <summary>Off at once, slowing down, a little too far and back.</summary>
    public static SpinSettingsConfig SpinSettings(float height) => new()
    {
        ItemsCount = 3, ItemHeight = height, SpinSpeed = height * 9, SpinOffset = height * 0.1f,
        SpinCurve = new(new CurveKey(0, 1), new CurveKey(0.55f, 1), new CurveKey(1, 0.1f)),
        SnapDelay = 0, SnapSettingsList = [new(-height * 0.1f, 0.12f)],
    };

    /// <summary>A window in which one place of a reel is seen.</summary>
    public static Node Reel(BaseSpinElement<QuoteChoiceSpinData> reel, UiRect rect, out Shape frame, params IEnumerable<Node> above)
    {
        reel.m_itemWidget = Template.Of<QuoteChoiceSpinItemTemplate>();
        reel.Settings = SpinSettings(ReelHeight) with { IsVibrationEnabled = reel is QuoteChoiceSpinElement };
        return new("Reel", rect: rect)
        {
            (frame = new Shape { Color = Kit.CardColor, Corners = 44, BorderWidth = 12, BorderColor = Kit.Plum, RaycastTarget = false }),
            new Node("Strip", rect: UiRect.Fill(12, 12, 12, 12)) { reel, new RectMask() },
            above,
        };
    }

    public static UiRect ReelRect(float x = 0) => UiRect.Box(ReelWidth, ReelHeight, x);

    /// <summary>A gold tick on a disc.</summary>
    public static Node Tick(UiRect rect, Color color) =>
        Kit.Box(rect, color, Corners.Round, Kit.Icon("check", UiRect.Box(rect.Width * 0.6f, rect.Height * 0.6f), Color.White));

    /// <summary>A drop, and in it the share that is filled.</summary>
    public static Node Drop(UiRect rect, out Image fill)
    {
        var ink = Kit.Icon("drop", UiRect.Fill(), Kit.Plum);
        fill = ink.GetComponent<Image>()!;
        (fill.Type, fill.FillMethod) = (ImageType.Filled, FillMethod.Vertical);
        return new("Drop", rect: rect) { Kit.Icon("drop", UiRect.Fill(), Kit.Track), ink };
    }

    /// <summary>A place on a reel, with a picture of this size.</summary>
    public static Node Item(QuoteChoiceSpinElementItem item, float size, float y, params IEnumerable<Node> more) => new("Item", rect: UiRect.Box(0, 0))
    {
        item, (item.m_iconLoaderWidget = new()),
        (item.m_baseRoot = new("Value", rect: UiRect.Box(0, 0)) { EventKit.Token(UiRect.Box(size, size, 0, y), out item.m_iconImage), more }),
        (item.m_questionRoot = Kit.Text("?", size * 0.9f, FontWeight.ExtraBold, Kit.Plum, UiRect.Box(size * 2, size * 2))),
        (item.m_lockerRoot = Kit.Icon("lock", UiRect.Box(size * 0.75f, size * 0.75f), Kit.IdleText).Later()),
        (item.m_doneRoot = Tick(UiRect.Box(size * 0.4f, size * 0.4f, size * 0.56f, y + size * 0.6f), Kit.Teal).Later()),
    };
}

sealed class QuoteChoiceSpinItemTemplate : Template<QuoteChoiceSpinElementItem>
{
    protected override Node Build(QuoteChoiceSpinElementItem item) => QuoteChoiceKit.Item(item, 170, 40,
        Kit.Text("", 42, out item.m_titleText, FontWeight.Bold, rect: UiRect.Box(QuoteChoiceKit.ReelWidth - 50, 60, 0, -105)).OneLine());
}
