/*
 * Checks easing curves: the named ones, cubic curves given by control points, and curves drawn
 * through knots. Most tests build an Ease and compare Evaluate at chosen times with known values.
 * The last two cover equality and copying, where changing the keys of one curve must not reach
 * another made from the same profile.
 */
using System.Numerics;

namespace Halvane.Tests.Motion;

public sealed class EaseTests
{
    // Exact values by hand, at 0.25 and 0.75; the in-out curves meet at 0.5.
    [Theory]
    [InlineData(EasingType.Linear, 0.25, 0.75)]
    [InlineData(EasingType.QuadraticIn, 0.0625, 0.5625)]
    [InlineData(EasingType.QuadraticOut, 0.4375, 0.9375)]
    [InlineData(EasingType.QuadraticInOut, 0.125, 0.875)]
    [InlineData(EasingType.CubicIn, 0.015625, 0.421875)]
    [InlineData(EasingType.CubicOut, 0.578125, 0.984375)]
    [InlineData(EasingType.CubicInOut, 0.0625, 0.9375)]
    [InlineData(EasingType.QuarticOut, 0.68359375, 0.99609375)]
    [InlineData(EasingType.QuinticIn, 0.0009765625, 0.2373047)]
    [InlineData(EasingType.SineIn, 0.0761205, 0.6173166)]
    [InlineData(EasingType.SineOut, 0.3826834, 0.9238795)]
    [InlineData(EasingType.SineInOut, 0.1464466, 0.8535534)]
    [InlineData(EasingType.ExponentialIn, 0.0055243, 0.1767767)]
    [InlineData(EasingType.ExponentialOut, 0.8232233, 0.9944757)]
    [InlineData(EasingType.ExponentialInOut, 0.015625, 0.984375)]
    [InlineData(EasingType.CircularIn, 0.0317542, 0.3385622)]
    [InlineData(EasingType.CircularInOut, 0.0669873, 0.9330127)]
    [InlineData(EasingType.BackIn, -0.0641366, 0.1825903)]
    [InlineData(EasingType.BackOut, 0.8174097, 1.0641366)]
    [InlineData(EasingType.BackInOut, -0.0996818, 1.0996818)]
    [InlineData(EasingType.ElasticIn, -0.0055243, 0.0883883)]
    [InlineData(EasingType.ElasticOut, 0.9116117, 1.0055243)]
    [InlineData(EasingType.ElasticInOut, 0.0119695, 0.9880305)]
    [InlineData(EasingType.BounceOut, 0.4726563, 0.9726563)]
    [InlineData(EasingType.BounceIn, 0.0273437, 0.5273437)]
    [InlineData(EasingType.BounceInOut, 0.1171875, 0.8828125)]
    [InlineData(EasingType.Smoothstep, 0.15625, 0.84375)]
    [InlineData(EasingType.Smootherstep, 0.1035156, 0.8964844)]
    [InlineData(EasingType.StepStart, 1, 1)]
    [InlineData(EasingType.StepEnd, 0, 0)]
    public void The_named_curves_run_as_named(EasingType type, float atQuarter, float atThreeQuarters)
    {
        var ease = Ease.Of(type);
        // An out curve mirrors its in curve, out(t) = 1 - in(1 - t), which helps when adding rows:
        // SineIn gives 0.0761205 at 0.25 and SineOut gives 1 - 0.0761205 = 0.9238795 at 0.75. Back
        // and elastic curves may leave the range 0 to 1 on the way.
        Assert.Equal(atQuarter, ease.Evaluate(0.25f), 1e-5f);
        Assert.Equal(atThreeQuarters, ease.Evaluate(0.75f), 1e-5f);
    }

    [Fact]
    public void Every_curve_goes_from_0_to_1_and_stays_there()
    {
        foreach (var type in Enum.GetValues<EasingType>())
        {
            // Times outside 0 to 1 are held at the ends. This binds the step curves too: StepStart
            // is 0 here although it is already 1 at 0.25.
            Assert.Equal(0, Ease.Of(type).Evaluate(-0.5f), 1e-6f);
            Assert.Equal(1, Ease.Of(type).Evaluate(1.5f), 1e-6f);
        }
        Assert.Throws<ArgumentOutOfRangeException>("type", () => Ease.Of((EasingType)35).Evaluate(0));
    }

    [Fact]
    public void A_cubic_ease_solves_for_the_time()
    {
        var ease = new Ease { kind = EaseKind.Cubic, controls = new(0.25f, 0.1f, 0.25f, 1) };
        Assert.Equal([0f, 1f], [ease.Evaluate(0), ease.Evaluate(1)]);
        // The controls are x1, y1, x2, y2, with x as time. Evaluate must first find the curve
        // parameter where x is 0.5, then return y there.
        Assert.Equal(0.802403f, ease.Evaluate(0.5f), 1e-4f);

        // Vertical in the middle: the slope gives no help there.
        ease.controls = new(1, 0, 0, 1);
        // Here x(s) = 3s(1 - s)² + s³, whose slope at s = 0.5 is 0.75 - 1.5 + 0.75 = 0. A solver
        // that divides by the slope needs another way through. Both x and y are 0.375 + 0.125 =
        // 0.5 there.
        Assert.Equal(0.5f, ease.Evaluate(0.5f), 1e-3f);
        // Since x(s) = 0.5 + 4(s - 0.5)³, time 0.4 gives s of about 0.208 and a value near 0.11.
        // The wide range allows for the steep middle.
        Assert.InRange(ease.Evaluate(0.4f), 0.01f, 0.3f);
    }

    [Fact]
    public void A_keyed_ease_goes_through_its_knots()
    {
        Assert.Equal(0.5f, EaseProfiles.Ramp(0.2f, 0.8f).Evaluate(0.5f), 1e-5f);
        Assert.Equal([1f, 0.3f, 1f], [EaseProfiles.Waist.Evaluate(0), EaseProfiles.Waist.Evaluate(0.5f), EaseProfiles.Waist.Evaluate(1)]);

        // Two knots may share a time, which makes a jump; knots that go back in time are refused
        // below.
        var step = Ease.Keyed(new(new(0, 0)), new(new(0.5f, 0)), new(new(0.5f, 1)), new(new(1, 1)));
        Assert.Equal(0, step.Evaluate(0.45f), 1e-5f);
        Assert.Equal(1, step.Evaluate(0.55f), 1e-5f);

        // Handles are absolute positions. The two facing the segment have their x clamped into 0
        // to 1, so time can't run backwards, and keep their y: (-1, 3) becomes (0, 3) and (2, 4)
        // becomes (1, 4). The outward ones stay as given.
        var clamped = Ease.Keyed(
            new(new(0, 0), new(-1, 0), new(-1, 3), TangentMode.Free),
            new(new(1, 1), new(2, 4), new(2, 0), TangentMode.Free));
        Assert.Equal([new(-1, 0), new(0, 3), new(1, 4), new Vector2(2, 0)],
            [clamped.keys![0].inHandle, clamped.keys[0].outHandle, clamped.keys[1].inHandle, clamped.keys[1].outHandle]);

        Assert.Throws<ArgumentException>("knots", () => Ease.Keyed(new BezierKnot()));
        Assert.Throws<ArgumentException>("knots", () => Ease.Keyed(new(new(0.6f, 0)), new(new(0.4f, 0))));
    }

    [Fact]
    public void Is_equal_by_what_it_draws()
    {
        var bulge = EaseProfiles.Bulge;
        var snapshot = bulge.CaptureStateSnapshot();
        Assert.True(snapshot.StateEquals(bulge));
        Assert.Equal(snapshot.GetHashCode(), bulge.GetHashCode());
        // The tangent mode doesn't alter the drawn curve, so equality ignores it, while a moved
        // knot counts.
        snapshot.keys![0].mode = TangentMode.Free;
        Assert.True(snapshot == bulge);
        snapshot.keys[0].position.Y = 1;
        Assert.False(snapshot == bulge);
        // Control points have no effect on a linear ease, so they don't count either.
        Assert.Equal(new Ease { controls = Vector4.One }, Ease.Of(EasingType.Linear));
    }

    [Fact]
    public void Changing_a_profile_changes_no_other_curve_made_from_it()
    {
        // Both writes go to the keys of a curve just fetched; fetching again must still give 1 in
        // the middle.
        EaseProfiles.Bulge.keys![1].position.Y = 5;
        EaseProfiles.All[4].Curve.keys![1].position.Y = 5;
        Assert.Equal([1f, 1f], [EaseProfiles.Bulge.Evaluate(0.5f), EaseProfiles.All[4].Curve.Evaluate(0.5f)]);
    }
}
