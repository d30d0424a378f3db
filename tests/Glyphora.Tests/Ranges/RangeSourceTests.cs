/*
 * Checks how range sources find places in a text, who may use them and how their changes are
 * reported. A BoundText takes a source, collects its ranges and counts in Changes what the source
 * tells it. Taking is counted: a source taken twice by one text has to be unbound twice before it
 * falls silent and another text may have it. Sources nested in a Group follow the binding of their
 * parent.
 */
namespace Halvane.Tests.Ranges;

public sealed class RangeSourceTests
{
    /// <summary>Other sources as one.</summary>
    sealed partial class Group : RangeSource
    {
        /// <summary>
        /// Adding a part here tells nobody; Announce has to follow before the group's binding
        /// reaches the new part.
        /// </summary>
        public List<RangeSource?> Parts { get; } = [];
        public override IReadOnlyList<RangeSource?> Children => Parts;
        public void Announce() => NotifyStructureChanged();
    }

    readonly BoundText text = new();

    /// <summary>
    /// The text has ten characters. Ends beyond it are cut, so "3..100" gives 3..10 and "^20.."
    /// starts at 0, while a range that is reversed or lies wholly outside gives nothing. A blank
    /// expression means the whole text, and null marks an expression that is refused.
    /// </summary>
    [Theory]
    [InlineData("2..5", "2..5")]
    [InlineData("5..2", "")]
    [InlineData("^3..", "7..10")]
    [InlineData("..^3", "0..7")]
    [InlineData("^20..", "0..10")]
    [InlineData("3..100", "3..10")]
    [InlineData("12..15", "")]
    [InlineData("..", "0..10")]
    [InlineData("  ", "0..10")]
    [InlineData("^0..", null)]
    [InlineData("a..b", null)]
    public void Fixed_ranges_are_places_in_whatever_the_text_is(string expression, string? expected)
    {
        var source = new FixedRangeSource();
        if (expected is null)
        {
            Assert.Throws<FormatException>(() => source.Entries.Add(new(expression)));
            return;
        }
        source.Entries.Add(new(expression));
        Assert.Equal(expected, text.Collect(source));
        text.Edit("");
        Assert.Equal("", text.Collect(source));
    }

    [Fact]
    public void A_source_serves_one_text_at_a_time()
    {
        var source = new FixedRangeSource(0, 1);
        var other = new BoundText();
        text.Take(source);
        text.Take(source);
        Assert.Equal("Range source FixedRangeSource is already bound to another Glyphora parser.", Assert.Throws<InvalidOperationException>(() => other.Take(source)).Message);
        // The other text never got hold of the source, so this leaves the binding alone. The next
        // line undoes one of two takes, and the clearing is still reported.
        source.Unbind(other);
        source.Unbind(text);
        source.Entries.Clear();
        Assert.Equal(1, text.Changes);
        // Undoes the second take. From here the added entry goes unreported, and the other text
        // can take the source.
        source.Unbind(text);
        source.Entries.Add(new("..3"));
        Assert.Equal(1, text.Changes);
        other.Take(source);
        Assert.Equal("0..3", other.Collect(source));
    }

    [Fact]
    public void The_parts_of_a_source_share_its_text()
    {
        var (group, first, second) = (new Group(), new FixedRangeSource(0, 1), new FixedRangeSource(1, 2));
        group.Parts.Add(first);
        text.Take(group);
        text.Take(group);
        first.Entries.Add(new("5..6"));
        // Taken twice through the group, the part still reports its change once.
        Assert.Equal(1, text.Changes);

        group.Parts.Add(second);
        group.Announce();
        Assert.Equal(2, text.Changes);
        // The second part joined after both takes and must have inherited both, as it still
        // reports after one is undone.
        group.Unbind(text);
        second.Entries.Clear();
        Assert.Equal(3, text.Changes);
        group.Unbind(text);
        second.Entries.Add(new(".."));
        Assert.Equal(3, text.Changes);

        // A group that contains itself would have no end when its parts are walked, so announcing
        // it throws.
        group.Parts.Add(group);
        Assert.Throws<InvalidOperationException>(group.Announce);
    }

    [Fact]
    public async Task A_change_from_another_thread_arrives_on_the_texts_own()
    {
        var posts = new Posts();
        // The context must be current while the text takes the source, as that is where changes
        // are later posted. It is removed again before the worker runs.
        SynchronizationContext.SetSynchronizationContext(posts);
        var source = new MutableRangeSource();
        text.Take(source);
        SynchronizationContext.SetSynchronizationContext(null);
        await Task.Run(() => source.SetRanges(text.Snapshot.Revision, [new(0, 1)]), TestContext.Current.CancellationToken);
        Assert.Equal(0, text.Changes);
        posts.Run();
        Assert.Equal(1, text.Changes);

        // Who has let go of the source by then is no longer told.
        await Task.Run(() => source.SetRanges(text.Snapshot.Revision, []), TestContext.Current.CancellationToken);
        source.Unbind(text);
        posts.Run();
        Assert.Equal(1, text.Changes);
    }

    sealed class Posts : SynchronizationContext
    {
        /// <summary>
        /// The test awaits the posting task before it calls Run, so the two don't use the queue at
        /// the same time.
        /// </summary>
        readonly Queue<Action> waiting = [];

        public override void Post(SendOrPostCallback callback, object? state) => waiting.Enqueue(() => callback(state));

        public void Run()
        {
            while (waiting.TryDequeue(out var action)) action();
        }
    }
}
