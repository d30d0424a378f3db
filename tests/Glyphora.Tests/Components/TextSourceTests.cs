/*
 * Checks where the characters of a text come from and which source wins: its own Text, an override
 * through SetText, or a resolver that may replace either. RawText holds what was set last,
 * RenderedText what is shown, and TextOverride names the source. The tests count dirty marks to
 * see whether setting a text caused work, and run a frame where a result needs one.
 */
using System.Text;

namespace Halvane.Tests.Components;

public sealed class TextSourceTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    sealed class Shouting : IGlyphoraResolver
    {
        public List<string> Calls { get; } = [];
        public bool Answers { get; set; } = true;

        public void OnAttached(GlyphoraBase owner) => Calls.Add("on");
        public void OnDetached(GlyphoraBase owner) => Calls.Add("off");

        public bool TryResolve(ReadOnlyMemory<char> source, out ReadOnlyMemory<char> result)
        {
            // Gives a result even when it answers false, so a text that ignored the answer would
            // show capitals.
            result = source.ToString().ToUpperInvariant().AsMemory();
            return Answers;
        }
    }

    [Fact]
    public void A_text_that_is_there_already_is_not_set_again()
    {
        var text = host.Add("own");
        var marks = 0;
        text.SetText("12:30");
        text.DirtyFlagsChanged += _ => marks++;

        // A new string object with equal characters: the contents are compared, not the reference.
        text.SetText(new string("12:30"));
        text.SetText(new StringBuilder("12:30"));
        text.SetText("12:30".AsSpan());
        Assert.Equal((0, TextOverrideSource.SetText), (marks, text.TextOverride));

        text.SetText(new StringBuilder("12:31"));
        text.SetText("12:31");
        // The builder brings new characters and marks once; the equal string after it adds
        // nothing.
        Assert.Equal((1, "12:31"), (marks, text.RawText.ToString()));

        // Somebody else's characters may have changed since.
        char[] theirs = [.. "12:32"];
        text.SetText(theirs, 0, 5);
        // The array now reads "12:33", the very text set next. Comparing with the array would find
        // no change, so the third mark must come all the same.
        theirs[4] = '3';
        text.SetText("12:33");
        Assert.Equal((3, "12:33"), (marks, text.RawText.ToString()));
        // Three characters from index 3 would reach 6, beyond the array's five.
        Assert.Throws<ArgumentOutOfRangeException>(() => text.SetText(theirs, 3, 3));
        Assert.Throws<ArgumentOutOfRangeException>(() => text.SetText(null, 0, 1));
    }

    [Fact]
    public void The_components_own_text_comes_back_when_it_is_set()
    {
        var text = host.Add("one\r\ntwo\rthree");
        Assert.Equal("one\ntwo\nthree", text.Text);
        text.SetText("other");
        Assert.Equal(("one\ntwo\nthree", "other"), (text.Text, text.RawText.ToString()));

        text.Enabled = false;
        text.Enabled = true;
        Assert.Equal("other", text.RawText.ToString());
        // The same value as Text already has, yet setting it must still end the override.
        text.Text = "one\ntwo\nthree";
        Assert.Equal(("one\ntwo\nthree", TextOverrideSource.None), (text.RawText.ToString(), text.TextOverride));
    }

    [Fact]
    public void An_empty_text_is_gone_at_once()
    {
        var text = host.Add("Hello");
        host.Step();
        Assert.Contains(text.CanvasRenderers, renderer => renderer.Mesh.VertexCount > 0);
        text.SetText((string?)null);
        // No step has run since the text was emptied, so the meshes have to be cleared by SetText
        // itself.
        Assert.All(text.CanvasRenderers, renderer => Assert.Equal(0, renderer.Mesh.VertexCount));
        Assert.Null(text.TextProcessor);
        host.Step();
        Assert.Null(text.TextProcessor);

        text.SetText("Back");
        host.Step();
        Assert.Contains(text.CanvasRenderers, renderer => renderer.Mesh.VertexCount > 0);
    }

    [Fact]
    public void A_resolver_may_put_other_characters_in_place()
    {
        var text = host.Add("Hello");
        var resolver = new Shouting();
        text.TextResolver = resolver;
        host.Step();
        Assert.Equal(("Hello", "HELLO", TextOverrideSource.Resolver), (text.RawText.ToString(), text.RenderedText.ToString(), text.TextOverride));
        // Ranges are read from the resolved characters: start 1 and length 3 in "HELLO".
        Assert.Equal("ELL", text.GetRangeText(new(1, 3)));
        Assert.Throws<ArgumentOutOfRangeException>(() => text.GetRangeText(new(4, 3)));

        resolver.Answers = false;
        // The resolver declines now, so the override by SetText shows through unchanged.
        text.SetText("again");
        host.Step();
        Assert.Equal(("again", TextOverrideSource.SetText), (text.RenderedText.ToString(), text.TextOverride));
        text.Node.DestroyNow();
        Assert.Equal(["on", "off"], resolver.Calls);
    }

    [Fact]
    public void A_text_is_searched_as_soon_as_it_is_set()
    {
        var (text, places) = (host.Add("the sea"), new TextRange[8]);
        host.Step();
        text.Text = "sea, sea and more sea";
        // No frame has run since the text was set, so the search must not use the old characters.
        Assert.Equal(3, text.FindAll("sea", StringComparison.Ordinal, places));
    }

    [Fact]
    public void A_text_that_is_filled_again_while_it_is_emptied_is_seen()
    {
        var text = host.Add("one");
        host.Step();
        text.DirtyFlagsChanged += _ =>
        {
            // Sets the text again from inside the setter that is emptying it. The condition keeps
            // the handler from answering its own change.
            if (text.Text == "") text.Text = "Nothing here";
        };
        text.Text = "";
        host.Step();
        // "Nothing here" has 12 characters, and the space has a glyph as well.
        Assert.Equal(12, text.ResultGlyphs.Length);
    }
}
