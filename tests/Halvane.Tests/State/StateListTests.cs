/*
 * Checks that edits through StateList<int> can be read, undone and repeated, and that idle or
 * invalid ones change nothing. The nested Owner holds the items and receives each edit as a
 * mutation, which it records in three forms before applying it. The theory compares those records
 * with the edited items, then applies the rollback and the committed form in turn. The last two
 * tests use Sample instead, whose Heard lists the kinds of mutation it was told of.
 */
namespace Halvane.Tests.State;

public sealed class StateListTests
{
    sealed class Owner : IStateListAccess<int>
    {
        public List<int> Items = [1, 2, 3, 4, 5];
        public StateListMutation<int> Rollback, Committed;
        public int[] Expected = [];

        public int Count(object owner) => Items.Count;
        public int Get(object owner, int index) => Items[index];

        public void Mutate(object owner, in StateListMutation<int> mutation)
        {
            // The outcome and both captures are taken while Items still holds the old content.
            // After ApplyTo, a removed or replaced item is gone from the list, and a rollback
            // could not find it there.
            Expected = mutation.ToArray();
            (Rollback, Committed) = (mutation.CaptureRollback(), mutation.CaptureCommitted());
            mutation.ApplyTo(Items);
        }
    }

    readonly Owner owner = new();

    /// <summary>
    /// Each use makes a new view. Edits last because the items live in the owner, not in the view.
    /// </summary>
    StateList<int> List => new(owner, owner);

    /// <summary>
    /// The destination of a move counts after the item is taken out: Move(1, 3) on 1 2 3 4 5 leaves
    /// 1 3 4 5, and putting 2 at index 3 gives 1 3 4 2 5.
    /// </summary>
    [Theory]
    [InlineData("add", "1 2 3 4 5 9", StateChangeKind.Add, 5, -1)]
    [InlineData("insert", "1 2 9 3 4 5", StateChangeKind.Insert, 2, -1)]
    [InlineData("replace", "1 2 9 4 5", StateChangeKind.Replace, 2, -1)]
    [InlineData("remove", "1 2 4 5", StateChangeKind.Remove, 2, -1)]
    [InlineData("forth", "1 3 4 2 5", StateChangeKind.Move, 1, 3)]
    [InlineData("back", "1 4 2 3 5", StateChangeKind.Move, 3, 1)]
    [InlineData("clear", "", StateChangeKind.Clear, -1, -1)]
    [InlineData("all", "9 1 2 3 4 5", StateChangeKind.ReplaceAll, -1, -1)]
    public void An_edit_reads_as_its_outcome_before_it_is_made_and_can_be_undone_and_repeated(string edit, string outcome, StateChangeKind kind, int index, int destination)
    {
        switch (edit)
        {
            case "add": List.Add(9); break;
            case "insert": List.Insert(2, 9); break;
            case "replace": List.Replace(2, 9); break;
            case "remove": Assert.True(List.Remove(3)); break;
            case "forth": List.Move(1, 3); break;
            case "back": List.Move(3, 1); break;
            case "clear": List.Clear(); break;
            // Prepend is lazy and reads the very list that is being replaced, so the sequence has
            // to be read to its end before the items go.
            case "all": List.ReplaceAll(owner.Items.Prepend(9)); break;
        }

        Assert.Equal(outcome, string.Join(" ", owner.Expected));
        Assert.Equal(owner.Expected, owner.Items);
        Assert.Equal(owner.Expected, owner.Committed);
        Assert.Equal(new(default, kind, index, destination), owner.Committed.ToStateChange(default));
        // Only an edit that drops a single item reports it, here the 3 at index 2; for the other
        // edits it is the default 0.
        Assert.Equal((5, edit is "remove" or "replace" ? 3 : 0), (owner.Committed.PreviousCount, owner.Committed.PreviousItem));

        owner.Rollback.ApplyTo(owner.Items);
        Assert.Equal([1, 2, 3, 4, 5], owner.Items);
        owner.Committed.ApplyTo(owner.Items);
        Assert.Equal(owner.Expected, owner.Items);
    }

    [Fact]
    public void Edits_that_change_nothing_are_dropped_and_bad_ones_refused()
    {
        List.Replace(0, 1);
        List.Move(2, 2);
        List.ReplaceAll([1, 2, 3, 4, 5]);
        Assert.False(List.Remove(7));
        // Mutate is what fills Expected, so the empty array shows that none of the four calls
        // above reached the owner.
        Assert.Empty(owner.Expected);

        // With five items, 5 is still a valid place to insert but not to move to. A bad
        // destination is also reported as "index".
        Assert.Throws<ArgumentOutOfRangeException>("index", () => List.Insert(6, 0));
        Assert.Throws<ArgumentOutOfRangeException>("index", () => List.Move(0, 5));
        Assert.Throws<ArgumentOutOfRangeException>("index", () => new Sample().Numbers[0]);
        Assert.Equal("This state list is not bound to an owner.", Assert.Throws<InvalidOperationException>(() => default(StateList<int>).Count).Message);
    }

    [Fact]
    public void A_publishing_list_tells_of_edits_made_past_its_owner()
    {
        var sample = new Sample();
        sample.ReplaceParts([new Part()]);
        // The list is fetched before ReplaceParts(null) makes the sample let go of it, so the
        // later Clear edits a list the sample no longer hears.
        var list = sample.OwnParts;
        sample.Heard.Clear();

        list.Add(new Part());
        list.Move(0, 1);
        list.ReplaceAll(list);
        sample.ReplaceParts(null);
        list.Clear();

        Assert.Equal([StateListMutationKind.Add, StateListMutationKind.Move, StateListMutationKind.ReplaceAll], sample.Heard);
    }

    [Fact]
    public void Rules_are_checked_before_anything_changes()
    {
        var sample = new Sample();
        sample.Words.Add("a");
        sample.Heard.Clear();

        Assert.Equal("State list 'words' cannot contain null items.", Assert.Throws<ArgumentException>(() => sample.Words.Insert(0, null!)).Message);
        Assert.Empty(sample.Heard);
        Assert.Equal("a", sample.Words.Single());
    }
}
