/*
 * Checks the setters generated for marked fields: when they announce a change, how they bound
 * numbers, and what a named method does in place of the announcement. The tests share one dial, a
 * FineDial seen as its base, so a listener attached through Dial must also hear members of the
 * derived class.
 */
namespace Halvane.Tests.State;

public sealed partial class StateSetterTests
{
    [StateSource]
    partial class Dial
    {
        [StateProperty] string? label;
        [NumberStateProperty(nameof(MarkTurned), Min = -5, Max = 10)] int turns;
        [NumberStateProperty(Clamp01 = true)] float level;
        [StateField(nameof(ApplyAngle))] double angle;

        public List<StateMember> Turned { get; } = [];
        public double Angle { get => angle; set => SetAngleState(value); }

        void MarkTurned(StateMember member) => Turned.Add(member);
        /// <summary>
        /// Gets the stored value by reference and can correct it: 370 becomes 10.
        /// </summary>
        void ApplyAngle(double previous, ref double current) => current %= 360;
    }

    /// <summary>Publishes through its base, whatever it says of itself.</summary>
    [StateSource]
    sealed partial class FineDial : Dial
    {
        [NumberStateProperty(Min = 1, Max = 5)] int? steps;
    }

    readonly Dial dial = new FineDial();
    readonly List<StateChange> changes = [];

    public StateSetterTests() => dial.Changed += (IStateChangeSource source, in StateChange change) =>
    {
        Assert.Same(dial, source);
        changes.Add(change);
    };

    [Fact]
    public void A_new_value_is_announced_and_the_same_one_is_not()
    {
        dial.Label = "Volume";
        // A new string instance with the same text, so equality has to go by content and not by
        // reference.
        dial.Label = new string("Volume".AsSpan());

        Assert.Equal([new(Dial.Members.Label, StateChangeKind.Value, -1, -1)], changes);
    }

    /// <summary>
    /// The level starts at 0. So 1.5 is stored as 1 and announced, -2 is clamped to the 0 already
    /// there and stays silent, and NaN passes the clamp and is announced.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 1, 1)]
    [InlineData(-2f, 0, 0)]
    [InlineData(float.NaN, float.NaN, 1)]
    public void Numbers_stay_within_their_bounds(float candidate, float stored, int announced)
    {
        dial.Level = candidate;

        Assert.Equal(stored, dial.Level);
        Assert.Equal(announced, changes.Count);
    }

    [Fact]
    public void A_derived_class_has_the_listeners_of_its_base_and_a_missing_number_no_bounds()
    {
        var fine = (FineDial)dial;
        (fine.Steps, fine.Label) = (9, "a");
        Assert.Equal(5, fine.Steps);
        // The bounds 1 to 5 turned 9 into 5 above; null is stored as it is, not raised to the
        // minimum.
        fine.Steps = null;
        Assert.Null(fine.Steps);
        Assert.Equal([FineDial.Members.Steps, Dial.Members.Label, FineDial.Members.Steps], changes.Select(change => change.Member));
    }

    [Fact]
    public void A_named_method_is_called_instead_and_may_mend_the_value()
    {
        dial.Turns = 99;
        dial.Angle = 370;

        Assert.Equal(10, dial.Turns);
        Assert.Equal([Dial.Members.Turns], dial.Turned);
        Assert.Equal(10, dial.Angle);
        // Turns and angle each name a method, and for such members Changed is not raised.
        Assert.Empty(changes);
    }
}
