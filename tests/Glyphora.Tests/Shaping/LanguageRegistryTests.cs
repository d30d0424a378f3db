/*
 * Checks which language tags count as well formed, and that a registered tag gets one index which
 * leads back to its text and its HarfBuzz handle.
 */
namespace Halvane.Tests;

public sealed class LanguageRegistryTests
{
    [Theory]
    [InlineData("en", true)]
    [InlineData("zh-Hans-419", true)]
    [InlineData("sr_Latn", true)]
    [InlineData("", false)]
    [InlineData("e1", false)]
    [InlineData("en-", false)]
    [InlineData("en--US", false)]
    [InlineData("en-waytoolong", false)]
    public void A_tag_is_made_of_short_subtags(string tag, bool expected) => Assert.Equal(expected, LanguageRegistry.IsWellFormed(tag));

    [Fact]
    public void A_tag_keeps_its_index_in_any_case()
    {
        var index = LanguageRegistry.Register("de-CH");
        Assert.NotEqual(LanguageRegistry.Unset, index);
        // The first spelling stays: "DE-ch" finds the index of "de-CH" and doesn't replace its
        // text.
        Assert.Equal(index, LanguageRegistry.Register("DE-ch"));
        Assert.Equal("de-CH", LanguageRegistry.GetTag(index));
        Assert.Equal(HB.LanguageFromString("de-ch"), LanguageRegistry.GetHandle(index));
        // An index nobody registered gives an empty tag and a zero handle, and doesn't throw.
        Assert.Equal(("", 0), (LanguageRegistry.GetTag(255), LanguageRegistry.GetHandle(255)));
    }
}
