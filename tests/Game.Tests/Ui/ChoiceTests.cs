/*
 * Drives the page flipper, the dropdown and the lens scroller with clicks and drags on a small
 * canvas, then checks what they show. The canvas goes into the active scene in the constructor,
 * after the field initialisers have made the host. Widgets get their parts by hand through their
 * fields, so these have to be set before the widget is initialised or filled. Movement takes time,
 * and m_host.Step lets frames pass before a place or size is read.
 */
using System.Numerics;
using R3;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

/// <summary>Controls by which the player moves through pages, values and rows.</summary>
public sealed class ChoiceTests : IDisposable
{
    sealed class ItemTemplate : Template<DropdownAnimatedItem>
    {
        protected override Node Build(DropdownAnimatedItem item)
        {
            item.m_targetButton = new Button();
            return new Node("Item", rect: UiRect.Box(100, 50, anchor: Anchor.Top)) { item, item.m_targetButton, (item.m_frameSelectedSource = new Shape()) };
        }
    }

    readonly UiHost m_host = new();
    readonly Node m_canvas = new("Canvas") { new Canvas() };

    public ChoiceTests() => Scene.Active.Add(m_canvas);

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Thirteen dots show, six on either side of the page where there is room: page 10 gives 4 to
    /// 16. Near an end the window is pushed back inside instead of getting shorter, so page 18 of
    /// 20 gives 7 to 19.
    /// </summary>
    [Theory]
    [InlineData(10, 4, 16)]
    [InlineData(18, 7, 19)]
    [InlineData(0, 0, 12)]
    public void Dots_show_the_pages_around_the_present_one(int page, int first, int last)
    {
        var dots = new HorizontalManualLayoutGroup();
        var flipper = new PagesFlipperWidget { m_markersLayoutGroup = dots };
        m_canvas.Add(new Node("Pages", rect: UiRect.Fill())
        {
            Kit.PlainButton(UiRect.Box(10, 10), out _).With(out flipper.m_previousPageButton),
            Kit.PlainButton(UiRect.Box(10, 10), out var next).With(out flipper.m_nextPageButton),
            new Node("Dots", rect: UiRect.Box(400, 20)) { dots },
            flipper,
        });
        // The count comes first, since the clicks and the window both depend on it. Page 0 needs
        // no click at all.
        flipper.InitializePagesCount(20);
        while (flipper.CurrentPageIndex < page) next.Click();
        var shown = dots.Node.Children.Index().Where(dot => dot.Item.ActiveSelf).Select(dot => dot.Index).ToArray();
        Assert.Equal((first, last, last - first + 1), (shown[0], shown[^1], shown.Length));
        // Indices end at 19, so the count itself is already out of range.
        Assert.Throws<ArgumentOutOfRangeException>(() => flipper.SelectPage(20));
    }

    [Fact]
    public void A_list_unfolds_and_folds_again_with_a_choice()
    {
        var chosen = new List<string>();
        var root = new Node("List", rect: UiRect.Box(100, 60));
        var list = new DropdownAnimatedWidget { m_contentRoot = root.Rect!, m_dropdownItemTemplate = new ItemTemplate() };
        m_host.Container.Inject(list);
        m_canvas.Add(new Node("Dropdown", rect: UiRect.Fill()) { Kit.PlainButton(UiRect.Box(10, 10), out var open).With(out list.m_openButton), root, list });
        list.EventValueChanged.Subscribe(chosen.Add);
        list.Initialize();
        list.AddItems("one", "two", "three");
        list.SetActualValue("one");

        open.Click();
        m_host.Step(20);
        // Items are 50 high and 5 apart, so each stands 55 below the one before.
        Assert.Equal([-10, -65, -120], root.Children.Select(item => MathF.Round(item.Rect!.AnchoredPosition.Y)));
        Assert.Equal(184, root.Rect!.SizeDelta.Y, 1);
        root.Children[1].GetComponent<Button>()!.Click();
        m_host.Step(20);
        open.Click();
        // This picks the value that is already chosen. The list folds again, but no second "two"
        // is reported, just as SetActualValue reported no "one".
        root.Children[1].GetComponent<Button>()!.Click();
        m_host.Step(20);
        Assert.Equal(["two"], chosen);
        Assert.Equal(("two", false, 60), (list.Value, list.IsDropdownOpen.CurrentValue, MathF.Round(root.Rect.SizeDelta.Y)));
    }

    [Fact]
    public void Items_are_largest_in_the_middle_and_the_list_returns_to_one()
    {
        var content = new Node("Content", rect: UiRect.Box(2000, 100, anchor: Anchor.Left));
        var scroll = new ScrollRect { Content = content.Rect, IsHorizontal = true, IsVertical = false };
        var lens = new LensScrollWidget { m_scrollRect = scroll };
        m_canvas.Add(new Node("Lens", rect: UiRect.Box(400, 100)) { scroll, lens, content });
        for (var i = 0; i < 5; i++)
        {
            var root = new Node("Root");
            var item = new LensScrollItem();
            // The middles stand at 200, 600, 1000, 1400 and 1800 in a content 2000 wide. With a
            // view of 400 there are 1600 to scroll, so item 2 is centred at (1000 - 200) / 1600 =
            // 0.5.
            _ = new Node("Item", rect: UiRect.Box(100, 100, 200 + i * 400, 0, Anchor.Left, Anchor.Center)) { item, root };
            item.m_scalableRoot = root.Rect!;
            lens.AddItem(item);
        }
        lens.Initialize();
        lens.FocusOnItems(2, instantly: true);
        m_host.Step(2);
        Assert.Equal([0.5f, 0.55f, 1, 0.55f, 0.5f], content.Children.Select(item => MathF.Round(item.Children[0].LocalScale.X, 2)));

        lens.EnableAutoScroll(0);
        lens.OnEndDrag(null!);
        m_host.Step(60);
        // Seizing the list must call off the return that is pending. Without this the 60 and 80
        // steps would add up to the 140 that suffice below, and the list would have left 0.5.
        lens.OnBeginDrag(null!);
        m_host.Step(80);
        Assert.Equal(0.5f, scroll.HorizontalPosition, 2);
        lens.OnEndDrag(null!);
        m_host.Step(140);
        Assert.Equal(0, scroll.HorizontalPosition, 2);
    }
}
