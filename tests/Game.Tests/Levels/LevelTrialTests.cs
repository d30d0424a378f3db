using Newtonsoft.Json;
using Zarnock.Engine.Platform;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Tests.Levels;

/// <summary>A bundle that is kept must be one that can be played to its end.</summary>
public sealed class LevelTrialTests
{
    [Theory]
    [InlineData("Yes, no.", "Y##, n#.")]
    [InlineData("a b c", "# b c")]
    // What a tag asks in vain is passed over: the level can be played without it.
    [InlineData("on no", "<live n=0></live>## no")]
    [InlineData("on no", "<live n=2000000000></live>## no")]
    [InlineData("on no", "<block n=2000000000>##</block> no")]
    [InlineData("on no", "<bomb set1=[0-0][1-0]></bomb>## no")]
    [InlineData("on no", "<lock set=[99-1][0-7]></lock>## no")]
    [InlineData("on no", "<unknown n=1></unknown>## no")]
    // What covers something opens in its turn.
    [InlineData("lamp on", "<lock set=[1-2]></lock>#### ##")]
    [InlineData("lamp on", "<lock set=[0-1]></lock>#a## ##")]
    [InlineData("lamp on", "<block n=2>####</block> ##")]
    [InlineData("lamp on", "<curtain t=crystal v=[0-[1-2]]></curtain>#### ##")]
    [InlineData("lamp on", "<curtain t=index v=[0-o]></curtain>#### ##")]
    [InlineData("on no", "<cards set=noon></cards>## ##")]
    public void Levels_that_can_be_played_are_read(string text, string mask) => Read(text, mask);

    [Theory]
    [InlineData("on no", "on no")]
    [InlineData("on no", "## no", 0)]
    [InlineData("on no", "## no", 999)]
    [InlineData("\u043D\u0430 \u0434\u043D\u0435", "## ###")]
    [InlineData("Yes, no. 42!", "Yes# no# ##!")]
    // The sign for Kelvin.
    [InlineData("\u212AEYS", "#EYS")]
    [InlineData("a b c", "a#b#c")]
    [InlineData("a-b-c", "a b#c")]
    [InlineData("on no", "## no extra")]
    [InlineData("on no", "<cards></cards>## no")]
    [InlineData("on no", "<cards set=nx></cards>## no")]
    // Nothing can ever be entered, or not all of it.
    [InlineData("on", "<lock set=[0-1][1-1]></lock>##")]
    [InlineData("lamp on", "<block n=3>####</block> ##")]
    [InlineData("lamp on", "<curtain t=crystal v=[0-[1-1]]></curtain><block n=1>#### ##</block>")]
    [InlineData("lamp on", "<curtain t=index v=[0-a]></curtain>#### ##")]
    public void Levels_that_nobody_could_solve_are_as_bad_as_no_levels(string text, string mask, int language = (int)SystemLanguage.English) =>
        Assert.Throws<JsonSerializationException>(() => Read(text, mask, language));

    static void Read(string text, string mask, int language = (int)SystemLanguage.English)
    {
        var (original, encrypted) = (JsonConvert.SerializeObject(text), JsonConvert.SerializeObject(mask));
        LevelsJson.ReadBundle($$"""[{ "id": "1", "keyboard_language": {{language}}, "quote_original": {{original}}, "quote_encrypted": {{encrypted}} }]""");
        // Stages and other masks are tried as well.
        LevelsJson.ReadBundle($$"""
            [{
              "id": "1", "keyboard_language": {{language}},
              "sub_levels_list": [{ "sub_level_text": { "sub_quote_original": [{{original}}], "sub_quote_encrypted": [{{encrypted}}] } }]
            }]
            """);
    }
}
