using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Decorations;

public sealed class InlineObjectTests : IDisposable
{
    readonly TextHost host = new();
    readonly InlineObject entry = new() { Name = "box", Template = new BoxTemplate() };

    public void Dispose() => host.Dispose();

    sealed class BoxTemplate : Template<Image>
    {
        protected override Node Build(Image image) => new("Box", rect: UiRect.Box(10, 10)) { image };
    }

    Glyphora Add(string markup, InlineObject? shown = null)
    {
        var (text, objects) = (host.Add(markup), new GlyphoraObjects());
        objects.Entries.Add(shown ?? entry);
        text.Styles.Add(
            Style.FromSource(new InlineTagRule("obj"), new ObjModifier { Provider = new AssetObjProvider { Asset = objects } }));
        return text;
    }

    List<Image> Boxes(Glyphora text)
    {
        host.Step();
        return text.Node.FindAllBelow<Image>();
    }

    UiRect Existing(InlineObject target)
    {
        var node = new Node("Button", rect: UiRect.Box(20, 20, x: 300, y: 300));
        host.Canvas.Add(node);
        (target.Source, target.Mode) = (node.Rect, InlineObjectMode.Existing);
        return node.Rect!;
    }

    static void AssertAtPen(Glyphora text, int glyph, UiRect rect)
    {
        var (box, pen) = (text.GetPaddedRect(), text.ResultGlyphs[glyph]);
        Assert.True(Vector2.Distance(new(box.XMin + pen.x, box.YMax - pen.y), rect.GetBounds(text.Node).Position) < 0.01f);
    }

    [Fact]
    public void Each_box_gets_a_node_that_is_kept_for_as_long_as_the_box()
    {
        var text = Add("H<obj=box><obj=box,2 0.5,,,,,0.5 0.5>");
        text.Padding = new(7, 0, 0, 9);
        var boxes = Boxes(text);
        Assert.Equal([new(40), new Vector2(80, 20)], boxes.Select(box => box.Rect.Size).OrderBy(size => size.X));
        for (var i = 0; i < 2; i++) AssertAtPen(text, i + 1, boxes[i].Rect);
        Assert.All(boxes, box => Assert.Equal(4, box.CanvasRenderer.Mesh.VertexCount));

        text.Text = "<obj=box>";
        entry.Size = new(3);
        Assert.Equal([(boxes[0], new Vector2(120))], Boxes(text).Select(box => (box, box.Rect.Size)));
        entry.Template = new BoxTemplate();
        Assert.NotSame(boxes[0], Boxes(text).Single());

        foreach (var (markup, count) in new[] { ("H", 0), ("<obj=box>", 1), ("", 0), ("<obj=box>", 1) })
        {
            text.Text = markup;
            Assert.Equal(count, Boxes(text).Count);
        }
        text.Enabled = false;
        Assert.Empty(Boxes(text));
        Assert.Empty(host.Messages);
    }

    [Theory]
    [InlineData("50%", 0)]
    [InlineData("sup", 1)]
    [InlineData("sub", -1)]
    public void A_box_is_as_large_and_as_high_as_the_letters_around_it(string form, int side)
    {
        var text = Add($"<m={form}><obj=box></m>H");
        text.Styles.Add(Style.Tag(side == 0 ? new SizeModifier() : new ScriptPositionModifier(), "m"));
        var box = Boxes(text).Single().Rect.GetBounds(text.Node);
        var pens = text.ResultGlyphs;
        Assert.Equal(pens[1].x - pens[0].x, box.Width, 0.01f);
        Assert.Equal(side, MathF.Sign(MathF.Round(box.YMin - (text.GetPaddedRect().YMax - pens[0].y), 2)));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_box_takes_another_width_also_between_letters_that_were_squeezed_to_fit(bool isMeasuredBefore)
    {
        var text = AddSqueezed();
        host.Step();
        entry.Advance = 0.5f;
        if (isMeasuredBefore) text.MeasureText();
        host.Step();
        var expected = AddSqueezed();
        host.Step();
        Assert.Equal(expected.ResultGlyphs[^1].right, text.ResultGlyphs[^1].right, 0.01f);

        Glyphora AddSqueezed()
        {
            var added = Add("1F0<obj=box>");
            (added.Rect.SizeDelta, added.AutoSize) = (new(90, 300), true);
            added.FitSteps.Add(new TrackingFitStep());
            return added;
        }
    }

    [Fact]
    public void A_borrowed_node_follows_its_text_changes_hands_and_is_put_back()
    {
        var button = Existing(entry);
        var (first, second) = (Add("H"), Add("<obj=box>"));
        host.Step();
        second.Rect.AnchoredPosition = new(50, -80);
        host.Step();
        AssertAtPen(second, 0, button);

        (first.Text, second.Text) = ("HH<obj=box>", "H");
        host.Step();
        AssertAtPen(first, 2, button);
        first.Node.Destroy();
        host.Step(2);
        Assert.Equal((new Vector2(300), new Vector2(20)), (button.AnchoredPosition, button.Size));
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void A_node_cannot_stand_in_two_places_nor_in_a_text_that_it_holds()
    {
        var button = Existing(entry);
        var text = Add("<obj=box><obj=box>");
        Assert.Equal("Inline scene object 'Button' is already used by another visible occurrence.", NextError());

        text.Text = "<obj=box>";
        var other = new InlineObject { Name = "box" };
        text.Node.SetParent(Existing(other).Node);
        Add("<obj=box>", other).Node.SetParent(button.Node);
        Assert.Equal("Inline scene objects form a positioning cycle through their text owners or parents.", NextError());

        other.Source = null;
        text.Node.SetParent(button.Node);
        Assert.Equal("An inline scene object cannot contain its owning text.", NextError());

        string? NextError()
        {
            host.Messages.Clear();
            host.Step();
            return host.Messages.LastOrDefault().Exception?.Message;
        }
    }
}
