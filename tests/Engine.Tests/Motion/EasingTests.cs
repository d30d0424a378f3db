/*
 * Checks the easing functions and the animation curve by numbers. Rules that hold for a whole
 * family of eases are tested over the enum by name, and single values pin down the shape of some
 * of them; the curve test covers times outside its keys.
 */
using Zarnock.Engine.Motion;

namespace Zarnock.Engine.Tests.Motion;

public sealed class EasingTests
{
    [Fact]
    public void Every_ease_runs_from_0_to_1_and_mirrors_its_other_half()
    {
        foreach (var ease in Enum.GetValues<TweenEase>())
        {
            Assert.Equal(0, ease.Evaluate(0), 5);
            Assert.Equal(1, ease.Evaluate(1), 5);
            var name = ease.ToString();
            // "OutBack" looks for "InBack", and a name without a partner is skipped. Out at 0.7
            // must be 1 minus In at 0.3, as one is the other turned round.
            if (name.StartsWith("Out") && Enum.TryParse<TweenEase>("In" + name[3..], out var inward))
                Assert.Equal(1 - inward.Evaluate(0.3f), ease.Evaluate(0.7f), 5);
            if (name.StartsWith("InOut"))
                Assert.Equal(1 - ease.Evaluate(0.2f), ease.Evaluate(0.8f), 5);
        }
    }

    /// <summary>
    /// For example, InOutCubic at 0.25 is 4 × 0.25³ = 0.0625, and OutExpo at 0.1 is 1 − 2⁻¹ = 0.5.
    /// InBack falls below 0 because it first swings back.
    /// </summary>
    [Theory]
    [InlineData(TweenEase.InBack, 0.5f, -0.0876975f)]
    [InlineData(TweenEase.OutBounce, 0.54545456f, 0.75f)]
    [InlineData(TweenEase.InOutCubic, 0.25f, 0.0625f)]
    [InlineData(TweenEase.OutExpo, 0.1f, 0.5f)]
    [InlineData(TweenEase.OutCirc, 0.5f, 0.8660254f)]
    public void Known_values(TweenEase ease, float t, float expected) => Assert.Equal(expected, ease.Evaluate(t), 5);

    [Theory]
    [InlineData(CurveWrap.Hold, 2.25f, 4)]
    [InlineData(CurveWrap.Repeat, 2.25f, 1)]
    [InlineData(CurveWrap.BackAndForth, 1.25f, 3)]
    [InlineData(CurveWrap.BackAndForth, 2.25f, 1)]
    public void A_curve_goes_on_after_its_last_key(CurveWrap wrap, float time, float expected)
    {
        var curve = new AnimationCurve(new CurveKey(1, 4, 4), new CurveKey(0, 0, 0, 4)) { PostWrap = wrap };
        Assert.Equal(expected, curve.Evaluate(time), 5);
        Assert.Equal(0, curve.Evaluate(-1));
        // 3t² − 2t³ at 0.25 is 0.1875 − 0.03125.
        Assert.Equal(0.15625f, AnimationCurve.EaseInOut.Evaluate(0.25f));
    }
}
