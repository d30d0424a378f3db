/*
 * Checks how descriptors tie a modifier's parameters to token positions, to values and to
 * invalidation. A descriptor finds its slot on the concrete modifier, reads the token there from
 * the written text or the defaults, and otherwise falls back to the modifier's own value. Later
 * tests follow a descriptor into a nested object and through composition. The modifiers are
 * created anew in each test, so no state passes between them.
 */
using System.Numerics;
using Halvane.Tests.Modifiers;
using Halvane.Tests.Paints;

namespace Halvane.Tests.Parameters;

/// <summary>What is generated from the declarations, and how values are found by it.</summary>
public sealed class ParameterDescriptorTests
{
    /// <summary>
    /// Tokens a class declares itself come first and push the inherited ones back: offset and
    /// reverse take 0 and 1 on Stroke, so width moves from 1 to 3. The descriptors are still listed
    /// with the inherited ones in front. A slot of -1 means that the parameter has no token.
    /// </summary>
    [Theory]
    [InlineData(typeof(Ink), "width 1, align 2, nib 3, color 4, progress -1")]
    [InlineData(typeof(Stroke), "width 3, align 4, nib 5, color 6, progress -1, offset 0, reverse 1")]
    [InlineData(typeof(Plain), "width 3, align 4, nib 5, color 6, progress -1, offset 0, reverse 1")]
    [InlineData(typeof(Framed), "corners 1, edge 2")]
    [InlineData(typeof(EmptyModifier), "")]
    public void Own_tokens_come_before_inherited_ones(Type type, string expected)
    {
        var modifier = (BaseModifier)Activator.CreateInstance(type)!;
        var set = modifier.Descriptors;
        Assert.Equal(expected, string.Join(", ", Enumerable.Range(0, set.Length).Select(i => $"{set[i].Id} {set[i].SlotOn(modifier)}")));
    }

    [Fact]
    public void Tokens_of_a_class_without_the_parameter_can_not_be_asked_for()
    {
        var error = Assert.Throws<ArgumentException>(() => Ink.Param.Width.SlotOn(new Framed()));
        Assert.StartsWith("Framed does not inherit the parameters of Ink.", error.Message);
        // Ids are compared with case, so Width finds nothing. An inherited parameter is found as
        // the same descriptor instance that Ink declares.
        Assert.Null(ParameterDescriptor.Find(new Ink(), "Width"));
        Assert.Same(Ink.Param.Width, ParameterDescriptor.Find(new Stroke(), "width"));
    }

    /// <summary>
    /// A space goes in where a capital follows a small letter; a run of capitals is not split,
    /// hence URLValue.
    /// </summary>
    [Theory]
    [InlineData("fontSize", "Font Size")]
    [InlineData("x", "X")]
    [InlineData("myURLValue", "My URLValue")]
    public void An_id_is_made_readable(string id, string name) => Assert.Equal(name, ParameterDescriptor.ToDisplayName(id));

    /// <summary>
    /// A default counts only where no token is written. An unreadable token such as x does not fall
    /// back to the default 5px but to the modifier's own 1px, and a quoted empty one does the same.
    /// </summary>
    [Theory]
    [InlineData("", "", "1px 0 Solid")]
    [InlineData(",2em,outside,w", "", "2em 1 Wavy")]
    [InlineData(",x,y,z", ",5px,outside,w", "1px 0 Solid")]
    [InlineData(",2em", ",5px,outside,w", "2em 1 Wavy")]
    [InlineData(",\"\",outside", ",5px", "1px 1 Solid")]
    public void A_value_is_its_token_or_the_default_one_or_the_modifiers_own(string written, string defaults, string expected)
    {
        var ink = new Ink();
        var parameters = ModifierParameters.Positional(written, defaults);
        Assert.Equal(
            expected, $"{Ink.Param.Width.CascadeFrom(ink, parameters)} {Ink.Param.Align.CascadeFrom(ink, parameters)} {Ink.Param.Nib.CascadeFrom(ink, parameters)}");
    }

    [Fact]
    public void A_token_is_compared_as_written_or_as_read()
    {
        // Merged by position, the tokens are x, bold, OUTSIDE and w for slots 0 to 3, and slot 4
        // is empty.
        var (ink, parameters) = (new Ink(), ModifierParameters.Positional(",bold,", "x,y,OUTSIDE,w"));
        Assert.True(Ink.Param.Width.RawTokenMatches(ink, parameters, "bold"));
        // Raw comparison respects case, so w is not W. Null matches a slot without a token, as for
        // color, but not a parameter that has no slot at all, as for progress.
        Assert.False(Ink.Param.Nib.RawTokenMatches(ink, parameters, "W"));
        Assert.True(Ink.Param.Color.RawTokenMatches(ink, parameters, null));
        Assert.False(Ink.Param.Progress.RawTokenMatches(ink, parameters, null));

        Assert.True(Ink.Param.Nib.TokenMatches(ink, parameters, Nib.Wavy));
        Assert.False(Ink.Param.Nib.TokenMatches(ink, parameters, 4));
        // The token bold is no width, and the modifier's own 1px, which would be used instead,
        // does not count as a match.
        Assert.False(Ink.Param.Width.TokenMatches(ink, parameters, UnitValue.Absolute(1)));
    }

    /// <summary>
    /// Markup may leave out leading tokens, and the rest then moves to the slots where it fits:
    /// 2px,0.1 on an underline is read like ,,2px,0.1. Each row compares the described values of
    /// the short form with those of the full one.
    /// </summary>
    [Theory]
    [InlineData(typeof(StrokeModifier), "0.2em,inside", ",0.2em,inside")]
    [InlineData(typeof(StrokeModifier), "gold,0.2em", ",0.2em")]
    [InlineData(typeof(HighlightModifier), "glyph,line", "red,glyph,line")]
    [InlineData(typeof(UnderlineModifier), "2px,0.1", ",,2px,0.1")]
    [InlineData(typeof(UnderlineModifier), "d,2px", ",double,2px")]
    [InlineData(typeof(UnderlineModifier), "red,2px", ",,2px")]
    [InlineData(typeof(LineHeightModifier), "h,150%,scaled", "150%,scaled")]
    public void Parameters_are_found_also_behind_some_that_markup_leaves_out(Type type, string written, string whole)
    {
        var modifier = (BaseModifier)Activator.CreateInstance(type)!;
        // The stroke needs a provider that knows gold, so that this token can be taken as a paint
        // name.
        if (modifier is StrokeModifier stroke) stroke.Provider = TestPaints.Provider(TestPaints.Ramp("gold"));
        Assert.Equal(Values(whole), Values(written));
        // Without this check a row would also pass if both texts were ignored and gave the
        // defaults.
        Assert.NotEqual(Values(""), Values(written));

        string Values(string parameters)
        {
            var (set, range) = (modifier.Descriptors, new ModifierRange(modifier, default, default, default, null, null, ModifierParameters.Explicit(parameters)));
            return string.Join(", ", Enumerable.Range(0, set.Length).Select(i => $"{set[i].Id} {set[i].DescribeOn(range)}"));
        }
    }

    [Fact]
    public void A_parameter_reaches_into_a_part_of_the_modifier()
    {
        var (framed, sink) = (new Framed(), new ChangeLog());
        framed.SetChangeSink(sink);
        Framed.Param.Corners.SetRoot(framed, 6);
        Assert.Equal(6, framed.Frame.Corners);
        Framed.Param.Corners.Invalidate(framed);
        // The sink must be set before the change. The report names the outer modifier, Framed,
        // although the value lies in its Frame.
        Assert.Equal(["Framed Layout"], sink.Take());
        Assert.StartsWith("Ink is not a Framed.", Assert.Throws<ArgumentException>(() => Framed.Param.Corners.Invalidate(new Ink())).Message);
    }

    [Fact]
    public void Compositions_follow_from_the_type_and_can_be_added_to()
    {
        Assert.Equal(ParameterCompositions.Replace | ParameterCompositions.Add, Ink.Param.Width.SupportedCompositions);
        Assert.Equal(ParameterCompositions.Replace | ParameterCompositions.Multiply, Ink.Param.Color.SupportedCompositions);
        Assert.Equal("Parameter Ink.width does not support Multiply.", Assert.Throws<NotSupportedException>(
            () => Ink.Param.Width.Compose(default, default, ParameterComposition.Multiply)).Message);
        Assert.Equal("Parameter Ink.nib has no Add identity.", Assert.Throws<NotSupportedException>(
            () => Ink.Param.Nib.Identity(ParameterComposition.Add)).Message);

        // The custom operation takes the larger of each component, so (3, 1) and (2, 4) give (3,
        // 4). The smallest float is its identity, since no finite value is less. Replacing the
        // standard operations afterwards must keep the custom one.
        var custom = ParameterDescriptor.From(Stroke.StateAccess.Offset, 0).WithCustom(Vector2.Max, new(float.MinValue));
        Assert.Equal(new(3, 4), custom.Compose(new(3, 1), new(2, 4), ParameterComposition.Custom));
        Assert.True(custom.WithOperations(ParameterOps.For<Vector2>()).SupportedCompositions.HasFlag(ParameterCompositions.Custom));

        Assert.Equal("Parameter Ink.progress declares no standalone invalidation; pass one explicitly.", Assert.Throws<InvalidOperationException>(
            () => ParameterDescriptor.From(Ink.StateAccess.Progress, 0)).Message);
    }
}
