/*
 * Supplies the state classes that the tests share. The fields carry attributes from which members
 * such as Size, Parts and SetPartsState are generated, and the announcing methods named there all
 * end in Hear, which records what it was told. A test reads Heard to see what was announced and
 * sets Failures to make announcements throw.
 */
namespace Halvane.Tests.State;

/// <summary>A part that can be owned and linked.</summary>
[StateSource]
partial class Part : IStateIdentity
{
    [StatePassive] StateNodeId id = StateNodeId.Create();
    [StateProperty] int size;
    [StateProperty(Owned = true)] Part? inner;

    /// <summary>
    /// Compares ids and not references, so that a part and its copy can be recognised as the same
    /// one even after a list was reordered. A derived part counts too; any other object gives
    /// false.
    /// </summary>
    public bool SameStateIdentity(object other) => other is Part part && part.id == id;
}

/// <summary>Every kind of member with every form of method behind it. Each announcement can be made to fail.</summary>
[StateSource]
partial class Sample
{
    [StatePassive] int[] notes = [1];
    [StateProperty] string? text;
    [StateProperty(nameof(Announce))] int number;
    [StateProperty(nameof(AnnounceMember))] DayOfWeek day;
    /// <summary>
    /// A StateField gets no property of its own, so Real is written by hand below and sets through
    /// SetRealState.
    /// </summary>
    [StateField(nameof(AnnounceChange))] double real;
    [StateProperty(nameof(AnnounceMemberChange))] Curve curve = new(1, 2);
    [StateProperty(Owned = true)] Part? part;
    [StateProperty(nameof(AnnounceReplacement), Owned = true)] Part? replaced;
    [StateProperty(nameof(AnnounceMember)), StateLink] Part? linked;

    [StateList] List<int>? numbers;
    [StateList(nameof(Announce), AllowNullItems = false)] string[]? words;
    [StateList(nameof(AnnounceEdit), Owned = true)] TypedList<Part>? parts;
    /// <summary>
    /// Name replaces the name taken from the field, and the setter SetSparesState follows it.
    /// </summary>
    [StateList(nameof(AnnounceMemberEdit), Owned = true, Name = "Spares")] Part[]? spares;
    [StateList, StateLink(nameof(AnnounceLinked))] StyledList<Part>? guests;

    public int Failures { get; set; }
    public List<object> Heard { get; } = [];
    public int[] Notes => notes;
    public double Real { get => real; set => SetRealState(value); }

    /// <summary>
    /// Adds a second way to hear of changes: a member with a method of its own is recorded by that
    /// method and by this handler.
    /// </summary>
    public Sample() => Changed += (IStateChangeSource source, in StateChange change) => Hear(change);

    public void ReplaceParts(TypedList<Part>? list) => SetPartsState(list);
    public void ReplaceSpares(Part[]? list) => SetSparesState(list);
    public TypedList<Part> OwnParts => PartsState;
    public void Load() => CaptureStateAfterDeserialize();

    void Announce() => Hear("changed");
    void AnnounceMember(StateMember member) => Hear(member);
    void AnnounceChange(double previous, double current) => Hear((previous, current));
    void AnnounceMemberChange(StateMember member, Curve previous, Curve current) => Hear((member, previous, current));
    void AnnounceReplacement(Part? previous, ref Part? current) => Hear((previous, current));
    void AnnounceEdit(in StateListMutation<Part> mutation) => Hear(mutation.Kind);
    void AnnounceMemberEdit(StateMember member, in StateListMutation<Part> mutation) => Hear((member, mutation.Kind));
    void AnnounceLinked(IStateChangeSource source, in StateChange change) => Hear((source, change.Member));

    void Hear(object what)
    {
        // Recorded before the throw, so a failed announcement is heard as well. With Failures at
        // 2, the next two calls throw "failure 2" and "failure 1" and the third returns normally.
        Heard.Add(what);
        if (Failures > 0) throw new InvalidOperationException($"failure {Failures--}");
    }
}

/// <summary>A value with storage of its own.</summary>
readonly struct Curve(params int[] keys) : IStateSnapshot<Curve>
{
    public int[] Keys { get; } = keys;

    /// <summary>
    /// Takes a new array, as a later write into Keys would otherwise change the snapshot too.
    /// </summary>
    public Curve CaptureStateSnapshot() => new([.. Keys]);
    /// <summary>
    /// Compares the contents, since a snapshot has an array of its own and would never match by
    /// reference.
    /// </summary>
    public bool StateEquals(in Curve snapshot) => Keys.AsSpan().SequenceEqual(snapshot.Keys);
    public override string ToString() => string.Join(" ", Keys);
}
