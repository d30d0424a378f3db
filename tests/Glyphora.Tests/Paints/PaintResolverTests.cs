/*
 * Checks how paint names and colours in markup become paints, first as a bare PaintRef, then
 * through PaintResolver with a provider, and how a TextPaint fills its gaps. The resolver also
 * remembers the names it was asked for, and tells its owner when a change in the provider concerns
 * one of them.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests.Paints;

public sealed class PaintResolverTests : IDisposable
{
    readonly TextHost host = new();
    readonly PaintResolver resolver = new();

    public void Dispose()
    {
        // Lets go of the provider and the names met, as the last test shows.
        resolver.ResetResolution();
        host.Dispose();
    }

    [Theory]
    [InlineData("", PaintRefKind.Default, "")]
    [InlineData("#F00", PaintRefKind.Color, "#FF0000FF")]
    [InlineData("#ff000080", PaintRefKind.Color, "#FF000080")]
    [InlineData("#12345", PaintRefKind.Swatch, "#12345")]
    [InlineData("red", PaintRefKind.Swatch, "red")]
    [InlineData("F00", PaintRefKind.Swatch, "F00")]
    public void A_reference_is_read_from_a_token_and_written_back(string token, PaintRefKind kind, string written)
    {
        var reference = default(PaintRef);
        reference.FromToken(token);
        // Only a colour of valid length counts as one: "#F00" doubles its digits and gains full
        // alpha, while the five digits of "#12345" make it a swatch name.
        Assert.Equal((kind, written), (reference.kind, reference.ToToken()));
    }

    [Theory]
    [InlineData("ACCENT,2", "#00FF00FF", "2")]
    [InlineData("red,2", "#FF0000FF", "2")]
    [InlineData("#nonsense,2", "#FFFFFFFF", "2")]
    [InlineData("gone,2", "#FF00FFFF", "2")]
    [InlineData(",2", "#000000FF", "2")]
    [InlineData("2,3", "#000000FF", "2")]
    public void A_leading_paint_is_taken_only_if_it_is_one(string parameters, string color, string next)
    {
        resolver.PrepareForParallel(TestPaints.Provider(TestPaints.Solid("Accent", new(0, 1, 0, 1)), TestPaints.Textured("gone", null)));
        var reader = new ParameterReader(parameters);
        Assert.True(resolver.TryResolveLeading(ref reader, PaintRef.Solid(TestPaints.Black), out var paint, out _));
        reader.NextString(out var rest);
        // Names ignore case, and "red" needs no swatch. A malformed colour gives white, and a
        // textured swatch without its texture gives magenta; both use up their place. An empty
        // place gives the black fallback and is used up too, but "2" is no paint, so it stays in
        // the reader as the next value.
        Assert.Equal((color, next), (PaintRef.Solid(paint.color).ToToken(), rest));
    }

    [Fact]
    public void A_swatch_leaves_nothing_unset_and_overrides_change_only_what_they_set()
    {
        var swatch = TestPaints.Ramp("ramp");
        // Inherit and NaN mean "not set". FromSwatch puts defaults in their place and keeps the
        // angle of 30.
        swatch.paint.projection = new() { kind = PaintProjectionKind.Inherit, angle = 30, scale = float.NaN };
        var paint = TextPaint.FromSwatch(swatch);
        Assert.Equal((TestPaints.White, PaintMapping.Block, PaintProjection.Default with { angle = 30 }), (paint.color, paint.mapping, paint.projection));

        // Only the kind and the 3 get through: Inherit and both NaN leave what was there, and so
        // does -2.
        paint.ApplyProjectionDetails(PaintProjectionKind.Radial, PaintFit.Inherit, float.NaN, -2, new(float.NaN, 3));
        Assert.Equal(PaintProjection.Default with { kind = PaintProjectionKind.Radial, angle = 30, offset = new(0, 3) }, paint.projection);
    }

    [Fact]
    public void The_owner_hears_only_of_names_that_it_met()
    {
        var (provider, calls) = (TestPaints.Provider(), 0);
        resolver.Watch(provider, () => calls++);
        // The question fails, but it makes the resolver remember the name.
        Assert.False(resolver.IsPaintToken("later"));
        provider.Entries.Add(TestPaints.Ramp("other"));
        Assert.Equal(0, calls);
        provider.Entries.Add(TestPaints.Ramp("Later"));
        Assert.True(calls == 1, "\"Later\" has come, which was met as \"later\".");
        // Entry 1 is "Later"; losing a name that was met counts as a change as well.
        provider.Entries.Replace(1, TestPaints.Ramp("renamed"));
        Assert.Equal(2, calls);
        resolver.ResetResolution();
        provider.Entries.Clear();
        Assert.Equal(2, calls);
    }
}
