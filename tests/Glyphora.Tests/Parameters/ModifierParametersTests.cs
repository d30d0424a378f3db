/*
 * Pins down how parameter text is split, completed from defaults, divided among parts and written
 * back. Commas separate tokens and semicolons separate groups, while quotes, backslashes and
 * closed parentheses shield them. The tests build a ModifierParameters or a ParameterReader from a
 * literal and compare what comes out, so each row is one rule of the syntax.
 */
using Zarnock.Engine;

namespace Halvane.Tests.Parameters;

/// <summary>The language in which parameters are written.</summary>
public sealed class ModifierParametersTests
{
    /// <summary>The written text and the defaults, the tokens that a modifier reads, and the whole.</summary>
    [Theory]
    [InlineData("a,b", null, "a|b", "a,b")]
    [InlineData("a", "x,y", "a|y", "a,y")]
    [InlineData(",b", "x,y,z", "x|b|z", "x,b,z")]
    [InlineData("\"\",b", "x", "|b", "\"\",b")]
    [InlineData(" 'a, b' , c\\,d ", null, "a, b|c,d", "'a, b' , c\\,d")]
    [InlineData("say \\\"hi\\\"", null, "say \"hi\"", "say \\\"hi\\\"")]
    [InlineData("'open, b", null, "'open, b", "'open, b")]
    public void Tokens_are_read_with_the_defaults_behind_them(string written, string? defaults, string tokens, string whole)
    {
        // Defaults fill gaps by position: a behind x,y reads as a and y. A quoted empty token
        // counts as written and therefore keeps the default out.
        var parameters = ModifierParameters.Positional(written, defaults);
        var reader = parameters.GetReader();
        var read = new List<string>();
        while (reader.Next(out var token)) read.Add(token.ToString());
        Assert.Equal(tokens, string.Join('|', read));
        Assert.Equal(whole, parameters.ResolvedValue?.Trim());
    }

    /// <summary>
    /// A group index out of range gives null. Unwrapping removes parentheses only where one pair
    /// encloses the whole group, so (a)(b) stays. An unclosed parenthesis shields nothing: (a;b
    /// still splits, and group 1 is b.
    /// </summary>
    [Theory]
    [InlineData("a;b", 1, false, "b")]
    [InlineData("a;b", 2, false, null)]
    [InlineData("a;b", -1, false, null)]
    [InlineData("(a;b);c", 0, false, "(a;b)")]
    [InlineData(" (a;b) ;c", 0, true, "a;b")]
    [InlineData("(a)(b);c", 0, true, "(a)(b)")]
    [InlineData("(a;b", 1, true, "b")]
    [InlineData("';';c", 1, true, "c")]
    public void Groups_go_to_the_parts_of_a_modifier(string written, int index, bool unwrap, string? expected) =>
        Assert.Equal(expected, ModifierParameters.Explicit(written).WithLabel("x").Child(index, unwrap).ResolvedValue);

    [Fact]
    public void An_opaque_value_is_never_taken_apart()
    {
        var parameters = ModifierParameters.OpaquePrimary("x;y", "1;2;3");
        // The primary value stands in for the first group of the rest, here 1, but only in the
        // resolved text; child 0 and the reader still see 1.
        Assert.Equal(("x;y", "x;y;2;3"), (parameters.PrimaryValue, parameters.ResolvedValue));
        Assert.Equal("1", parameters.Child(0, false).ResolvedValue);
        Assert.Null(parameters.Child(0, false).PrimaryValue);
        var reader = parameters.GetReader();
        Assert.True(reader.Next(out var token));
        Assert.Equal("1;2;3", token);

        var empty = ModifierParameters.OpaquePrimary("", null);
        Assert.True(empty is { HasOpaquePrimary: true, PrimaryValue: null, HasExplicitTokens: false });
    }

    /// <summary>
    /// A bare number takes the default unit, but a sign without a unit makes it a delta. With a
    /// unit the sign is plain: -2 is a delta, -2px a negative length. Exponents are refused.
    /// </summary>
    [Theory]
    [InlineData("10", UnitKind.Absolute, "10px")]
    [InlineData("10", UnitKind.Em, "10em")]
    [InlineData("150%", UnitKind.Absolute, "150%")]
    [InlineData("+2", UnitKind.Absolute, "2delta")]
    [InlineData("-2", UnitKind.Absolute, "-2delta")]
    [InlineData("-2px", UnitKind.Absolute, "-2px")]
    [InlineData("1.5EM", UnitKind.Absolute, "1.5em")]
    [InlineData("1e9", UnitKind.Em, null)]
    [InlineData("em", UnitKind.Em, null)]
    public void A_number_has_a_unit_or_gets_the_parameters(string token, UnitKind defaultUnit, string? expected)
    {
        var found = ParameterReader.TryParseUnit(token, defaultUnit, out var value, out var unit);
        Assert.Equal(expected, found ? new UnitValue(value, unit).ToString() : null);
    }

    [Fact]
    public void What_is_written_is_read_again()
    {
        foreach (var value in new[] { "", "plain", " spaces ", "a,b;c", "say \"hi\"", "it's", "back\\slash", "back\\,", "(x" })
        {
            // The appended token shows that the encoded value fills exactly one token; an
            // unescaped a,b;c would give b;c as the second.
            var reader = new ParameterReader(ParameterTokenizer.Encode(value, preserveEmpty: true) + ",next");
            Assert.True(reader.NextString(out var read));
            Assert.Equal(value, read);
            Assert.True(reader.NextString(out var next));
            Assert.Equal("next", next);
        }
    }
}
